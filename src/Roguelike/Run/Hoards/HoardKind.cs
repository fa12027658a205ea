namespace Roguelike.Run;

/// <summary>What sets one kind of hoard apart from the others.</summary>
/// <param name="Glow">Factor of its light's brightness; <paramref name="Reach"/> is that of the light's range.</param>
public sealed record HoardKind(string Name, float Glow = 1, float Reach = 1)
{
    public static readonly HoardKind
        Plain = new("plain"),
        Golden = new("golden", Glow: .75f, Reach: 1.5f)
        {
            WoodColour = new(1, .68f, .27f), Light = new(1, .74f, .4f), BeamColour = new(1, .78f, .25f, .3f), OffersOnlyBest = true,
        };

    /// <summary>The colour that covers the wood, if there is one.</summary>
    public Colour? WoodColour { get; init; }

    public Colour? Light { get; init; }

    public Colour? BeamColour { get; init; }

    /// <summary>Whether its cards are the best that there are.</summary>
    public bool OffersOnlyBest { get; init; }
}
