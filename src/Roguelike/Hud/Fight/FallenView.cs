using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>Tells the player of a fallen hero how he gets up again.</summary>
internal sealed class FallenView
{
    /// <summary>Distance from the upper edge at which it begins, as all messages do.</summary>
    public const float TopOffset = 152;

    /// <summary>Greatest width of the plaque. It shrinks beside the party's table.</summary>
    private const float Width = 820;

    /// <summary>Margin at both sides of the texts.</summary>
    private const float Edge = 20;

    private readonly RoguelikeGameController game;
    private readonly RunBanner banner;
    private readonly Image plaque;
    private readonly Label title, hint;
    private bool wasDead;
    private double fellAt;

    /// <param name="banner">Finds the room that messages have beside the party's table.</param>
    public FallenView(Box hud, RoguelikeGameController game, RunBanner banner)
    {
        (this.game, this.banner) = (game, banner);
        plaque = hud.Plate("FallenPlaque", PlateKind.Panel, Anchor.Top, Anchor.Top, new(0, -TopOffset), new(Width, 96), 1.25f);
        title = Line("Fallen", size: 26, y: -30);
        hint = Line("FallenHint", 22, -64, UiFactory.MutedInk);
        plaque.Owner.SetActive(false);

        Label Line(string name, float size, float y, Colour? colour = null)
        {
            var line = plaque.Box.Label(name, "", TextRole.Small, size, Anchor.Top, new(0, y), Width - 2 * Edge, colour);
            line.BestFit(16);
            return line;
        }
    }

    public bool Showing => plaque.Owner.ActiveSelf;

    /// <summary>Called in every frame.</summary>
    public void Refresh()
    {
        var hero = game.Hero;
        var isDead = hero != null && hero.IsDead;
        // Nobody rises again in a decided match.
        var fallen = isDead && game.State == RunState.Playing && PvpMatch.Current.OrNull() is not { Stage: PvpMatch.Phase.Over };
        // A pause hides the plaque, but the hero rises no later for it.
        if (isDead && !wasDead) fellAt = Clock.Now;
        wasDead = isDead;
        if (fallen != Showing) plaque.Owner.SetActive(fallen);
        if (!fallen) return;
        FitWidth();
        if (PvpMatch.Active) Tell("You have fallen", $"You rise in {Math.Max(1, Math.Ceiling(PvpRules.RespawnSeconds - (Clock.Now - fellAt)))}...");
        else
            Tell("You have fallen — your kin fight on", hero!.KinReviveProgress > 0
                ? $"Your kin are raising you... {MathF.Round(hero.KinReviveProgress * 100)}%"
                : "You rise again when the wave is cleared, or when your kin stand by you");
    }

    private void FitWidth()
    {
        var (x, width) = banner.FreeWidthAt(TopOffset, Width);
        (plaque.Box.Position, plaque.Box.ExtraSize) = (new(x, -TopOffset), plaque.Box.ExtraSize with { X = width });
        foreach (var line in (ReadOnlySpan<Label>)[title, hint]) line.Box.ExtraSize = line.Box.ExtraSize with { X = width - 2 * Edge };
    }

    private void Tell(string heading, string explanation)
    {
        LocalizedText.Set(title, heading);
        LocalizedText.Set(hint, explanation);
    }
}
