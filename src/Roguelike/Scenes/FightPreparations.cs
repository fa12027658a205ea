using Content.Bodies;
using Content.Effects;

namespace Roguelike.Scenes;

/// <summary>Parts that a fight needs at once but that take a while to make: the font of its damage numbers and the archer's bow.</summary>
public static class FightPreparations
{
    public static void Prepare() => _ = (PopupFont.Font, Bowgear.Archer);
}
