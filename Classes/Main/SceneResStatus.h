#pragma once
#include <string>
#include <vector>

// A set of atlases and skeletons that is loaded and dropped as one. SceneResLoader has one of each kind.
class SceneResStatusBase {
public:
    virtual ~SceneResStatusBase() = default;

    virtual void enter(); // an atlas that does not exist is passed over: loose pictures may stand in for it
    virtual void exit();
    virtual void removeOnceRes() {} // those that are needed only at the beginning

protected:
    using Names = std::vector<std::string>;

    virtual Names getAtlases() const = 0;
    virtual Names getSkeletons() const { return {}; } // read when they are first shown, dropped on exit
};

// What the loading page shows.
class SceneResStatusInit : public SceneResStatusBase {
    Names getAtlases() const override { return {"init", "init_light"}; }
};

class SceneResStatusCommon : public SceneResStatusBase {
public:
    void enter() override;

private:
    Names getAtlases() const override;
};

class SceneResStatusHome : public SceneResStatusBase {
    Names getAtlases() const override;
    Names getSkeletons() const override;
};

class SceneResStatusGame : public SceneResStatusBase {
public:
    void enter() override;
    void exit() override;
    void removeOnceRes() override;

private:
    Names getAtlases() const override;
    Names getSkeletons() const override;
};

// The atlas of the map that the present room is drawn with.
class SceneResGameMap {
public:
    static constexpr int noMap = -1;

    int getCurrentMapID() const { return m_mapId; }
    void changeMapID(int id);
    void removeCurrentMapRes();

private:
    int m_mapId = noMap;
};
