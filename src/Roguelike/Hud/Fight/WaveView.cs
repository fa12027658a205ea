using Content.Skin.Pieces;
using static Roguelike.Hud.Anchors;

namespace Roguelike.Hud;

/// <summary>Which wave it is and how many foes are left of it; in a match, its clock.</summary>
internal sealed class WaveView
{
    private readonly RoguelikeGameController game;
    private readonly Image plaque;
    private readonly FadeGroup group;
    private readonly Box words;
    private readonly Label title, note;
    private double nextCount, hiddenUntil, newsUntil;

    public WaveView(Box hud, RoguelikeGameController game)
    {
        this.game = game;
        plaque = hud.Plate("WavePlaque", Surface.Panel, Top, Top, new(0, -20), new(420, 124), 1.25f);
        plaque.Colour = MenuParts.Calm;
        plaque.Frame(UiFactory.Edges.None);
        group = plaque.Add<FadeGroup>();
        words = plaque.Box.Group("Words");
        title = words.Label("Wave", "", TextRole.Heading, 40, Top, new(0, -46), 230);
        words.Flank(Top, 135, -46);
        note = words.Label("Foes", "", TextRole.Small, 22, Top, new(0, -88), 330);
    }

    public Box Box => plaque.Box;

    public int Wave { get; private set; }

    /// <summary>How many are left; -1 before they were counted.</summary>
    public int Foes { get; private set; } = -1;

    public void Show(int wave)
    {
        Wave = wave;
        LocalizedText.Set(title, $"WAVE {wave}");
    }

    /// <summary>Over the boons, or in the middle.</summary>
    public void Stand(bool inCorner) =>
        Box.Place(inCorner ? TopRight : Top, inCorner ? TopRight : Top, new(inCorner ? -28 : 0, -20), Box.Extra);

    /// <summary>Leaves it to a message to say the same.</summary>
    public void GiveWay(float seconds) => hiddenUntil = Clock.RealNow + seconds;

    /// <summary>Every frame.</summary>
    public void Refresh()
    {
        group.EaseTo(Clock.RealNow < hiddenUntil ? 0 : Clock.RealNow < newsUntil ? 1 : .9f);
        // Without foes the wave's name stands alone, and in the middle.
        words.Position = new(0, Smooth.Toward(words.Position.Y, Foes >= 1 || PvpMatch.Active ? 0 : -16, 80 * Clock.RealDelta));
        if (PvpMatch.Current != null) ShowMatch(PvpMatch.Current);
        else ShowFoes();
    }

    private void ShowFoes()
    {
        var now = CountFoes();
        if (now == Foes) return;
        Foes = now;
        newsUntil = Clock.RealNow + 3;
        LocalizedText.Set(note, Foes >= 1 ? $"Foes remaining: {Foes}" : "");
    }

    /// <summary>
    /// A client counts the foes that it sees, and adds those whom the host has still in store. No wave waits for who lies in ambush.
    /// </summary>
    private int CountFoes()
    {
        if (!RoguelikeNetworkManager.IsRemoteClient) return game.Waves != null ? game.Waves.AliveCount : 0;
        if (Clock.RealNow < nextCount) return Foes;
        nextCount = Clock.RealNow + .25f;
        return SceneQuery.All<Foe>().Count(static foe =>
                !foe.IsDead && foe.Kind != FoeKind.Abrek && foe is not ThrallWarrior { HasChangedSides: true })
            + WaveManager.RemotePendingFoes;
    }

    private void ShowMatch(PvpMatch match)
    {
        var left = (int)MathF.Ceiling(match.SecondsLeft);
        var live = match.Stage == PvpMatch.Phase.Live;
        LocalizedText.SetLiteral(title, live ? $"{left / 60}:{left % 60:00}" : MenuParts.Match);
        var waiting = match.Stage == PvpMatch.Phase.Waiting;
        LocalizedText.Set(note, live ? $"First to {PvpMatch.KillTarget} kills" : waiting ? "Waiting for a rival..." : "");
    }
}
