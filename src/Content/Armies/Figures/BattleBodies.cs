using Content.Armies.BakedPoses;
using Engine.Numerics;

namespace Content.Armies.Figures;

/// <summary>All bodies that can take part in a battle.</summary>
public static class BattleBodies
{
    /// <summary>One body for each <see cref="FighterKind"/>, in this order, and then the second bodies of those who have two.</summary>
    public static readonly BodyToBake[] All =
        [.. FighterLook.All.Select(static look => look.Body), .. FighterLook.All.Select(static look => look.OtherBody).OfType<BodyToBake>()];

    /// <summary>Returns the index of a body for a fighter.</summary>
    public static int Pick(FighterKind kind, Dice dice) =>
        FighterLook.Of(kind) is { OtherBody: { } other } look && dice.Chance(look.OtherShare) ? Array.IndexOf(All, other) : (int)kind;
}
