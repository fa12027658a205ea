using System.Numerics;

namespace Content.Armies.BakedPoses;

/// <summary>All poses of one kind of body, with a mesh for each degree of detail, the finest first.</summary>
/// <param name="Height">Metres from the soles to the top of the head.</param>
/// <param name="Blade">Tip and middle of the weapon in each row.</param>
/// <param name="Hand">The left hand in each row.</param>
public sealed record BakedBody(
    string Name, float Height, BakedMesh[] Meshes, IReadOnlyDictionary<FighterAct, BakedAnimation> Animations, (Vector3 Tip, Vector3 Middle)[] Blade,
    Vector3[] Hand)
{
    public bool Has(FighterAct act) => Animations.ContainsKey(act);

    public BakedAnimation this[FighterAct act] => Animations.TryGetValue(act, out var animation) ? animation : Animations[FighterAct.Stand];
}
