using Content.Bodies;
using Content.Bodies.Tools;
using Content.Effects;

namespace Roguelike.Casting;

/// <summary>What a fight needs at once and what takes a while to make: the letters of its numbers, the arrows that fly.</summary>
public static class Gear
{
    private static readonly Lazy<Mesh> Shaft = new(static () => Workshop.Forge(Arms.Arrow));

    /// <summary>Lies along z from its nock.</summary>
    public static Mesh Arrow => Shaft.Value;

    public static void Prepare() => Task.Run(static () => (PopupFont.Font, Shaft.Value));
}
