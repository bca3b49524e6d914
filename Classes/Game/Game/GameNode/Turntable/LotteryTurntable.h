#pragma once
#include "Classes/Base/BaseDialog.h"
#include "Classes/Game/Game/GameNode/Turntable/LotteryItemNode.h"
#include "Classes/Game/Game/GameNode/Turntable/TurntableType.h"

// A wheel of six prizes over the room. It turns for three seconds, and a second later gives the prize that has come to
// rest at the top; nothing can be touched meanwhile. SmallTurntable opens it and hears when it closes.
class LotteryTurntable : public BaseDialog {
public:
    static LotteryTurntable* create(TurntableType type);

    TurntableType getTurntableType() const { return m_type; }
    void setTurntableType(TurntableType type) { m_type = type; } // wheel and prizes stay as they were made

protected:
    LotteryTurntable(TurntableType type, std::vector<LotteryItemInfo> prizes);
    void startLottery();
    void close();
    virtual void onLotteryComplete() = 0;

private:
    void initTurntable(const std::vector<LotteryItemInfo>& prizes);
    void dealWithLotteryResult(int sector);

    TurntableType m_type;
    Node* m_wheel = nullptr;
    std::vector<LotteryItemNodeBase*> m_items; // counter-clockwise from the top
    int m_rotation = 0;                        // degrees, over all spins
    int m_spinCount = 0;
    RunningAction m_spin;
};

// Six artifacts that only the wheel gives. The first spin is free, each further one costs coins.
class LotteryTurntableNormal : public LotteryTurntable {
public:
    LotteryTurntableNormal();

private:
    void onLotteryComplete() override;

    Node* m_closeButton;
};

// Three artifacts and three boosts. Its one spin costs maximum HP. No room drops one at present.
class LotteryTurntableDevil : public LotteryTurntable {
public:
    LotteryTurntableDevil();

private:
    void onLotteryComplete() override;
};
