#pragma once

#include <QPainter>
#include <QQuickWindow>
#include <QSGRenderNode>

/// Where there is no GPU: the painter of the window, ready for a node's own units. None when nothing of the node can be
/// seen.
inline QPainter* PainterFor(const QSGRenderNode& node, const QSGRenderNode::RenderState& state, QQuickWindow& window) {
  auto* painter =
      static_cast<QPainter*>(window.rendererInterface()->getResource(&window, QSGRendererInterface::PainterResource));
  if (auto* clip = state.clipRegion(); clip && !clip->isEmpty()) {
    painter->setClipRegion(*clip, Qt::ReplaceClip);
  } else {  // either nothing clips, or nothing is left
    for (auto* around = node.parent(); around; around = around->parent()) {
      if (around->type() == QSGNode::ClipNodeType) return nullptr;
    }
  }
  painter->setTransform(node.matrix()->toTransform());
  painter->setOpacity(node.inheritedOpacity());
  painter->setRenderHint(QPainter::SmoothPixmapTransform);
  return painter;
}
