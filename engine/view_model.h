#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/element.h"

/// What the template of a view sees: its controller's published fields as `vm.Name`, and its operations, called by
/// `act("Name", …)`. Every view has one, on its root element.
class ViewModel : public Component {
 public:
  virtual void Publish(std::string_view name, const Value& value) = 0;
  /// All fields have been published. From here on the log tells when the template asks for one that isn't there.
  virtual void Complete() = 0;
  /// One row of a published list, for example row 3 of "Model.Cards". The list keeps its cells and its position.
  virtual void PublishRow(std::string_view list, std::size_t place, const Value& row) = 0;
  virtual void Handle(std::string_view action, std::function<void(const Value::List&)> handler) = 0;
  /// The player comes anew, and does not return to what they left: `Connections { target: vm; function onVisited() … }`.
  virtual void TellVisit() = 0;
};
