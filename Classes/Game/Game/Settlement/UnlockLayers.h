#pragma once
#include "Classes/Base/BaseDialog.h"
#include "Classes/Service/Types/ArtifactType.h"
#include "Classes/Service/Types/SkillType.h"

// A whole page that presents something newly unlocked: its icon, name and description, and a button. The caller
// enters it. The results do without it and show the artifact's gain effect instead.
class UnlcokObjectLayer : public BaseDialog {
public:
    Function<void()> getOnOKCallback() const { return m_onOK; }
    void setOnOKCallback(Function<void()> function) { m_onOK = std::move(function); }

protected:
    UnlcokObjectLayer();
    void present(Node* icon, const std::string& name, const std::string& description, const char* note);

private:
    Function<void()> m_onOK;
};

class UnlockArtifactLayer : public UnlcokObjectLayer {
public:
    explicit UnlockArtifactLayer(ArtifactType type);
};

class UnlockSkillLayer : public UnlcokObjectLayer {
public:
    explicit UnlockSkillLayer(SkillType type);
};
