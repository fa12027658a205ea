using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>Number of the wave and of its remaining foes, or the clock of a match.</summary>
internal sealed class WaveView
{
    private readonly RoguelikeGameController game;
    private readonly Image plaque;
    private readonly FadeGroup group;
    private readonly Box words;
    private readonly Label title, note;
    private double nextCount, hiddenUntil;

    public WaveView(Box hud, RoguelikeGameController game)
    {
        this.game = game;
        plaque = hud.Plate("WavePlaque", PlateKind.Panel, Anchor.Top, Anchor.Top, new(0, -20), new(420, 124), 1.25f);
        plaque.Colour = MenuParts.FightTint;
        plaque.Frame(UiFactory.Edges.None);
        group = plaque.Add<FadeGroup>();
        words = plaque.Box.Group("Words");
        title = words.Label("Wave", "", TextRole.Heading, 40, Anchor.Top, new(0, -46), 230);
        words.Flank(Anchor.Top, 135, -46);
        note = words.Label("Foes", "", TextRole.Small, 22, Anchor.Top, new(0, -88), 330);
    }

    public Box Box => plaque.Box;

    public int Wave { get; private set; }

    /// <summary>Number of foes that are left, or -1 before they have been counted.</summary>
    public int Foes { get; private set; } = -1;

    public void Show(int wave)
    {
        Wave = wave;
        LocalizedText.Set(title, $"WAVE {wave}");
    }

    /// <summary>Places the view in the corner above the boons, or in the middle.</summary>
    public void SetPosition(bool inCorner) =>
        Box.Place(inCorner ? Anchor.TopRight : Anchor.Top, inCorner ? Anchor.TopRight : Anchor.Top, new(inCorner ? -28 : 0, -20), Box.ExtraSize);

    /// <summary>Hides the view for some seconds, while a message says the same or stands in its place.</summary>
    public void HideFor(float seconds) => hiddenUntil = Clock.RealNow + seconds;

    /// <summary>Called in every frame.</summary>
    public void Refresh()
    {
        group.Fade(shown: Clock.RealNow >= hiddenUntil);
        // Without foes the wave's name stands alone, and moves to the middle.
        words.Position = new(0, Smooth.Toward(words.Position.Y, Foes >= 1 || PvpMatch.Active ? 0 : -16, 80 * Clock.RealDelta));
        if (PvpMatch.Current != null) ShowMatch(PvpMatch.Current);
        else ShowFoes();
    }

    private void ShowFoes()
    {
        var count = CountFoes();
        if (count == Foes) return;
        Foes = count;
        LocalizedText.Set(note, Foes >= 1 ? $"Foes remaining: {Foes}" : "");
    }

    /// <summary>
    /// Returns the number of foes left. A guest adds those still to come to the ones that he sees. No wave waits for an ambusher, so he
    /// doesn't count.
    /// </summary>
    private int CountFoes()
    {
        if (!RoguelikeNetworkManager.IsRemoteClient) return game.Waves != null ? game.Waves.UnbeatenCount : 0;
        if (Clock.RealNow < nextCount) return Foes;
        nextCount = Clock.RealNow + .25f;
        return SceneQuery.All<Foe>().Count(static foe =>
                !foe.IsDead && foe.Kind != FoeKind.Abrek && foe is not ThrallWarrior { HasChangedSides: true })
            + WaveManager.RemotePendingFoes;
    }

    private void ShowMatch(PvpMatch match)
    {
        var secondsLeft = (int)MathF.Ceiling(match.SecondsLeft);
        var live = match.Stage == PvpMatch.Phase.Live;
        LocalizedText.SetLiteral(title, live ? $"{secondsLeft / 60}:{secondsLeft % 60:00}" : MenuParts.Match);
        var waiting = match.Stage == PvpMatch.Phase.Waiting;
        LocalizedText.Set(note, waiting ? "Waiting for a rival..." : live ? $"First to {PvpMatch.KillTarget} kills" : "");
    }
}
