using Content.Places;

namespace Roguelike.Casting;

/// <summary>The places that are made while the title comes up.</summary>
public static class Valleys
{
    private static readonly Lazy<Valley> First = new(static () => new(Theme.Moor, Detail.Best));

    public static Valley Moor => First.Value;

    public static void Prepare() => Task.Run(static () => First.Value);
}
