// The system page's tab on which the player registers his legal name and identity number. Nothing of it is kept on the phone.
#pragma once
#include "client/Web.h"
#include "floor/stage/Node.h"

class CertificationLayer : public Node {
 public:
  enum { BT_CONFIRM = 101, BT_ANTI_INDULGENCE, EDIT_NAME, EDIT_PASSPORT };
  explicit CertificationLayer(Node& page);  // the notice opens over the page
  void onGetUserCertify();

 private:
  void addForm();
  void showResult(const Value& state);
  void onCertifyUser(const std::string& name, const std::string& passport);
  void request(const funex::WebAction&, const char* unanswered, std::function<void(const Value& Data)> done);

  Node& page_;
  Node &form_ = add<Node>(), &result_ = add<Node>();
};
