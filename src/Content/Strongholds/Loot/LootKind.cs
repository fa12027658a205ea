using System.Numerics;
using Content.Shaping;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Loot;

public enum LootKind
{
    Gift,
    Points,
    Money,
}
