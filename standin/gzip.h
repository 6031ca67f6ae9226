#pragma once

#include <QByteArray>

QByteArray Gzip(const QByteArray& bytes);
