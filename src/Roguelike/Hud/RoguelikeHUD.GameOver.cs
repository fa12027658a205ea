using Content.Skin.Pieces;
using Engine.Text;
using Varrow.Presentation;

namespace Roguelike.Hud;

public sealed partial class RoguelikeHUD
{
    private static readonly string[] Statistics =
        ["Reached wave", "Ulmars slain", "Thralls slain", "Damage dealt", "Survived", "Stone carried home", "Glory won", "Valor won"];

    private readonly Label[] gameOverValues = new Label[Statistics.Length];
    private Box gameOverPanel = null!;
    private Label gameOverHeading = null!, gameOverBoons = null!;
    private Image gameOverGem = null!;

    /// <summary>What only a run has to tell, and not a match.</summary>
    private readonly List<SceneObject> gameOverRunOnly = [];

    private Label gameOverAgain = null!;

    private void BuildGameOver(Box parent)
    {
        gameOverPanel = MenuBackdrop(parent, "GameOverPanel", .5f);
        ui.FullScreen(gameOverPanel, "Blood", ui.Skin.Vignette, UiFactory.Blood.Faded(.55f));
        var slab = ui.Plate(gameOverPanel, "Slab", Surface.ModalPanel, Centre, Centre, new(0, 30), new(760, 560));
        ui.Frame(slab, UiFactory.Edges.All, UiFactory.OrnamentInsetSlab);
        gameOverHeading = ui.Label(slab.Box, "Died", "YOU DIED", TextRole.Heading, 76, Top, new(0, -132), 560, UiFactory.Blood);
        UiFactory.BestFit(gameOverHeading, 40, 76);
        ui.Rule(slab.Box, "Divider", Top, new(0, -192), 520);
        for (var i = 0; i < Statistics.Length; i++)
        {
            var y = -(228 + 27 * i);
            var name = ui.Label(
                slab.Box, "Stat", Statistics[i], TextRole.Body, 26, TopLeft, new(124, y), 300, UiFactory.MutedInk, TextAlignment.Left);
            gameOverValues[i] = ui.Label(
                slab.Box, "Value", "", TextRole.Emphasis, 28, TopLeft, new(636, y), 240, alignment: TextAlignment.Right);
            gameOverRunOnly.AddRange([name.Owner, gameOverValues[i].Owner]);
        }
        ui.Rule(slab.Box, "Divider2", Top, new(0, -442), 420);
        gameOverGem = ui.Sprite(slab.Box, "Gem", ui.Skin.Gem, TopLeft, new(134, -470), new(20));
        gameOverBoons = ui.Text(slab.Box, "Boons", TextRole.Body, 21, TextAlignment.TopLeft);
        UiFactory.BestFit(gameOverBoons, 17, 21);
        gameOverBoons.Style = gameOverBoons.Style with { Overflow = TextOverflow.Ellipsis };
        gameOverBoons.Box.Place(TopLeft, TopLeft, new(156, -458), new(480, 50));
        gameOverRunOnly.AddRange([gameOverGem.Owner, gameOverBoons.Owner]);

        gameOverAgain = Choice("RestartPlate", "Restart", Surface.Primary, -250, Touch ? "TAP TO RISE AGAIN" : "PRESS R TO RISE AGAIN", out _);
        gameOverPanel.Add<PulseText>().Bind(gameOverAgain);
        Choice("HomePlate", "Home", Surface.Card, 250, Touch ? "RETURN HOME" : "TAB — RETURN HOME", out var home);
        Tappable(home, game.ReturnHome);
        Entrance.On(gameOverPanel, 0, seconds: .8f);
        Entrance.On(slab.Box, 30, delay: .35f, seconds: .5f);
        gameOverPanel.Owner.SetActive(false);

        Label Choice(string name, string labelName, Surface surface, float x, string label, out Image plate)
        {
            plate = ui.Plate(gameOverPanel, name, surface, Centre, Centre, new(x, -318), new(460, 68), 1.6f);
            var text = ui.Label(
                plate.Box, labelName, label, TextRole.Caption, 26, Centre, default, 420, StoneBronzeUiTheme.TextOn(surface));
            UiFactory.BestFit(text, 18, 26);
            return text;
        }
    }

    private void FillGameOver()
    {
        if (PvpMatch.Current != null)
        {
            ShowPvpResult(PvpMatch.Current);
            return;
        }
        ui.Set(gameOverHeading, "YOU DIED");
        var wave = game.CurrentWave;
        ui.Set(gameOverValues[0], wave >= game.BestWave && !BossTrial.Active ? $"{wave}  (new best!)" : $"{wave}");
        ui.SetPlain(gameOverValues[1], $"{game.UlmarsKilled}");
        ui.SetPlain(gameOverValues[2], $"{game.ThrallsKilled}");
        ui.SetPlain(gameOverValues[3], $"{MathF.Round(game.DamageDealt)}");
        var seconds = (int)game.RunSeconds;
        ui.SetPlain(gameOverValues[4], $"{seconds / 60:00}:{seconds % 60:00}");
        ui.SetPlain(gameOverBoons, BoonSummary());
        gameOverGem.Colour = BestClaimedAccent();
        RefreshGameOverHaul();
    }

    private Colour BestClaimedAccent() =>
        Inventory().OrNull() is { Claimed.Count: > 0 } inventory
            ? RarityInfo.Of(inventory.Claimed.Max(static boon => boon.Rarity)).Accent
            : UnknownRarity;

    private void RefreshGameOverHaul()
    {
        if (BossTrial.Active)
        {
            foreach (var value in gameOverValues.AsSpan(5)) ui.SetPlain(value, "—");
            return;
        }
        int kept = game.StonesKept, haul = game.StonesHaul;
        ui.SetPlain(gameOverValues[5], kept >= 0 ? $"+{kept} / {Math.Max(haul, kept)}" : haul >= 0 ? $"{haul}" : "…");
        ui.SetPlain(gameOverValues[6], $"+{MetaProgress.GloryThisRun}");
        ui.SetPlain(gameOverValues[7], $"+{MetaProgress.ValorThisRun}");
    }
}
