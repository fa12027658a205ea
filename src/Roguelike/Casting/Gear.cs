using Content.Bodies;
using Content.Effects;

namespace Roguelike.Casting;

/// <summary>What a fight needs at once and what takes a while to make: the letters of its numbers, the archer's bow.</summary>
public static class Gear
{
    public static void Prepare() => _ = (PopupFont.Font, Bowgear.Archer);
}
