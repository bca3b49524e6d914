#pragma once
#include "Classes/Base/BaseNode.h"

struct NegaArtiPlayerHolding;

// Lays a curse on the mage and tells of it on a panel that slides in from the top. The curse is in force at once,
// whatever becomes of the panel.
class NewNegaArtifactEffect : public BaseNode {
public:
    void checkShow(Node* holder); // a random one for this lap, if any is left
    void showWithNID(int curseId, Node* holder);

private:
    void show(const NegaArtiPlayerHolding* holding, Node* holder);
    void runEnterAndLeaveAction();
};
