using Content.Skin.Pieces;
using static Roguelike.Hud.Anchors;

namespace Roguelike.Hud;

/// <summary>Tells a fallen hero how he gets up again.</summary>
internal sealed class FallenView
{
    /// <summary>How far below the upper edge it begins, as all news do.</summary>
    public const float Below = 152;

    private readonly RoguelikeGameController game;
    private readonly SceneObject plaque;
    private readonly Label title, hint;
    private float fellAt;

    public FallenView(Box hud, RoguelikeGameController game)
    {
        this.game = game;
        var plate = hud.Plate("FallenPlaque", Surface.Panel, Top, Top, new(0, -Below), new(820, 96), 1.25f);
        title = plate.Box.Label("Fallen", "", TextRole.Small, 26, Top, new(0, -30), 780);
        hint = plate.Box.Label("FallenHint", "", TextRole.Small, 22, Top, new(0, -64), 780, UiFactory.MutedInk);
        plaque = plate.Owner;
        plaque.SetActive(false);
    }

    public bool Showing => plaque.ActiveSelf;

    /// <summary>Every frame.</summary>
    public void Refresh()
    {
        var fallen = game.State == RunState.Playing && game.Hero is var hero && hero != null && hero.Health != null && hero.Health.IsDead;
        if (fallen != Showing)
        {
            fellAt = Clock.Now;
            plaque.SetActive(fallen);
        }
        if (!fallen) return;
        if (PvpMatch.Active) Tell("You have fallen", $"You rise in {MathF.Max(1, MathF.Ceiling(fellAt + PvpRules.RespawnSeconds - Clock.Now))}...");
        else
            Tell("You have fallen — your kin fight on", game.Hero!.KinReviveProgress > 0
                ? $"Your kin are raising you... {MathF.Round(game.Hero.KinReviveProgress * 100)}%"
                : "You rise again when the wave is cleared, or when your kin stand by you");
    }

    private void Tell(string what, string next)
    {
        LocalizedText.Set(title, what);
        LocalizedText.Set(hint, next);
    }
}
