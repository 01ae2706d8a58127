#pragma once

#include <span>

namespace engine {
class Node;
}
class NetDataPackage;

/// The red points by which functions ask for the player's attention. The counts lie in the player store; any node can
/// show one. A function whose children have all been seen loses its own point. A part of GameWorld that needs no world.
class RedPoints {
  public:
    /// The tag of the point among its host's children.
    static constexpr int kRedPointTag = 1000;

    static void updateFuncRedFromPacket(NetDataPackage* package);  // 0x34C7
    /// A count of 0 takes the point away.
    static void updateFuncRedWithDetail(int funcId, int count);
    /// The player has looked at the function.
    static void funcRedClicked(int funcId);

    /// The node shows the function's point until it is erased, which must be before it dies: see RedPointHost. Null is
    /// ignored.
    static void addFuncRedPoint(int funcId, engine::Node* host);
    /// The point stays on the node as it is.
    static void eraseFuncRedPoint(int funcId, engine::Node* host);

    static void updateRedPoint(int funcId);
    /// Shows or hides the point that one node has, whatever its function counts.
    static void updateRedPointExt(engine::Node* host, int count);
    /// The host's point, placed as the function wants it; it is made when there is none. Without a host it is in the
    /// pool. Null without its picture.
    static engine::Node* createRedPoint(int funcId, engine::Node* host, int count);
    /// Clears the parent, unless one of the children counts.
    static void checkEntryFuncRedWithList(int parentId, std::span<const int> childIds);
};

/// Lets a node show a function's red point for as long as this lives. The node isn't held; as a member of the node or
/// of one above it, this can't outlive it:
///
///     RedPointHost mailPoint_;  ...  mailPoint_ = {kMailFunction, button};
class RedPointHost {
  public:
    RedPointHost() = default;
    RedPointHost(int funcId, engine::Node* host);
    RedPointHost(RedPointHost&& other) noexcept;
    RedPointHost& operator=(RedPointHost other) noexcept;
    ~RedPointHost();

  private:
    int funcId_ = 0;
    engine::Node* host_ = nullptr;
};
