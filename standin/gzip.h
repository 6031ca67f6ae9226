/*
 * Declares the function that packs bytes into gzip format.
 */
#pragma once

#include <QByteArray>

namespace standin {

QByteArray Gzip(const QByteArray& bytes);

}  // namespace standin
