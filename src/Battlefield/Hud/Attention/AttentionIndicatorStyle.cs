namespace Battlefield.Hud;

/// <summary>Look of a mark for an event outside the view, and the real seconds for which it is shown.</summary>
/// <param name="Word">What happened, in one word.</param>
/// <param name="Band">Colour behind the word.</param>
/// <param name="EdgePadding">Pixels of a 1080 high picture between the mark and the screen's edge.</param>
/// <param name="PulseScale">Share of its size by which the mark grows with every beat.</param>
/// <param name="PulseSpeed">Speed of the beat in radians a second.</param>
public sealed record AttentionIndicatorStyle(
    string Word, Colour Signal, Colour Band, float EdgePadding, float VisibleDuration, float PulseScale, float PulseSpeed)
{
    public static readonly AttentionIndicatorStyle
        DamagedTower = new("HIT", new(1, .15f, .05f, .92f), new(.3f, .14f, .035f, .92f), 48, 3, .18f, 8),
        DestroyedTower = new("LOST", new(1, .02f, .02f), new(.46f, .045f, .025f, .94f), 56, 5, .25f, 10),
        Loot = new("REWARD", new(.95f, .68f, .16f), new(.36f, .25f, .05f, .94f), 52, 15, .2f, 6);
}
