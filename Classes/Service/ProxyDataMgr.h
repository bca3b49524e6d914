#pragma once
#include "engine/core/Object.h"
#include <string>

// The numbers and switches that differ from publisher to publisher. Whoever pays, prices or offers
// something asks getInstance(), which answers for the publisher of this edition.
class ProxyDataMgr : public Object {
public:
    static ProxyDataMgr* getInstance();

    virtual bool isSmallDiamondValue() const = 0;
    virtual int adjustDiamondValue(int amount) const = 0; // from the tables' diamonds to those the player sees
    virtual std::string getAndroidPackageName() const = 0;
    virtual bool enableVideoRefreshSkill() const = 0;
    virtual int getGuankiaArtifactRefreshTimes() const = 0; // on one artifact choice board
    virtual bool enableRewardCoinNPCOnBar() const = 0;
    virtual int getDayChallengeDiamond() const = 0; // the price of a daily challenge
    virtual bool isMultLanguageEnable() const = 0;
    virtual bool isAntiCheatingEnable() const = 0; // a video pays only when it was watched long enough
};

class NoProxyDataMgr : public ProxyDataMgr {
public:
    bool isSmallDiamondValue() const override { return false; }
    int adjustDiamondValue(int amount) const override { return amount; }
    std::string getAndroidPackageName() const override;
    bool enableVideoRefreshSkill() const override;
    int getGuankiaArtifactRefreshTimes() const override;
    bool enableRewardCoinNPCOnBar() const override { return true; }
    int getDayChallengeDiamond() const override { return 100; }
    bool isMultLanguageEnable() const override;
    bool isAntiCheatingEnable() const override { return true; }
};

class VelmoraProxyDataMgr : public NoProxyDataMgr {
public:
    std::string getAndroidPackageName() const override;
    bool isAntiCheatingEnable() const override;
};

class BrastowProxyDataMgr : public ProxyDataMgr {
public:
    bool isSmallDiamondValue() const override { return true; }
    int adjustDiamondValue(int amount) const override;
    std::string getAndroidPackageName() const override;
    bool enableVideoRefreshSkill() const override { return true; }
    int getGuankiaArtifactRefreshTimes() const override { return 2; }
    bool enableRewardCoinNPCOnBar() const override { return true; }
    int getDayChallengeDiamond() const override { return adjustDiamondValue(200); }
    bool isMultLanguageEnable() const override { return true; }
    bool isAntiCheatingEnable() const override { return true; }
};
