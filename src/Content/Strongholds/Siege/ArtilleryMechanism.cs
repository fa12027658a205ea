using System.Numerics;
using Content.Shaping;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Siege;

public enum ArtilleryMechanism
{
    Ballista,
    Trebuchet,
}
