using Content.Skin.Pieces;
using Engine.Text;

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
        gameOverPanel.FullScreen("Blood", skin.Vignette, UiFactory.Blood.Faded(.55f));
        var slab = gameOverPanel.Plate("Slab", Surface.ModalPanel, Centre, Centre, new(0, 30), new(760, 560));
        slab.Frame(UiFactory.Edges.All, UiFactory.OrnamentInsetSlab);
        gameOverHeading = slab.Box.Label("Died", "YOU DIED", TextRole.Heading, 76, Top, new(0, -132), 560, UiFactory.Blood);
        gameOverHeading.BestFit(40);
        slab.Box.Rule("Divider", Top, new(0, -192), 520);
        for (var i = 0; i < Statistics.Length; i++)
        {
            var y = -(228 + 27 * i);
            var name = slab.Box.Label(
                "Stat", Statistics[i], TextRole.Body, 26, TopLeft, new(124, y), 300, UiFactory.MutedInk, TextAlignment.Left);
            gameOverValues[i] = slab.Box.Label(
                "Value", "", TextRole.Emphasis, 28, TopLeft, new(636, y), 240, alignment: TextAlignment.Right);
            gameOverRunOnly.AddRange([name.Owner, gameOverValues[i].Owner]);
        }
        slab.Box.Rule("Divider2", Top, new(0, -442), 420);
        gameOverGem = slab.Box.Sprite("Gem", skin.Gem, TopLeft, new(134, -470), new(20));
        gameOverBoons = slab.Box.Label("Boons", "", TextRole.Body, 21, alignment: TextAlignment.TopLeft);
        gameOverBoons.BestFit(17);
        gameOverBoons.Style = gameOverBoons.Style with { Overflow = TextOverflow.Ellipsis };
        gameOverBoons.Box.Place(TopLeft, TopLeft, new(156, -458), new(480, 50));
        gameOverRunOnly.AddRange([gameOverGem.Owner, gameOverBoons.Owner]);

        gameOverAgain = Choice("RestartPlate", "Restart", Surface.Primary, -250, Touch ? "TAP TO RISE AGAIN" : "PRESS R TO RISE AGAIN", out var again);
        again.Tappable(game.Restart);
        gameOverPanel.Add<PulseText>().Bind(gameOverAgain);
        var goHome = Choice("HomePlate", "Home", Surface.Card, 250, Touch ? "RETURN HOME" : "TAB — RETURN HOME", out var home);
        home.Tappable(game.ReturnHome);
        if (!Touch)
            hintsByDevice.AddRange(
                [(gameOverAgain, "PRESS R TO RISE AGAIN", "START — RISE AGAIN"), (goHome, "TAB — RETURN HOME", "RETURN HOME")]);
        Entrance.On(gameOverPanel, 0, seconds: .8f);
        Entrance.On(slab.Box, 30, delay: .35f, seconds: .5f);
        gameOverPanel.Owner.SetActive(false);

        Label Choice(string name, string labelName, Surface surface, float x, string label, out Image plate)
        {
            plate = gameOverPanel.Plate(name, surface, Centre, Centre, new(x, -318), new(460, 68), 1.6f);
            var text = plate.Box.Label(
                labelName, label, TextRole.Caption, 26, Centre, default, 420, StoneBronzeUiTheme.TextOn(surface));
            text.BestFit(18);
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
        var won = BossTrial.Active && BossTrial.Current!.Won;
        LocalizedText.Set(gameOverHeading, won ? "BOSS FELLED" : "YOU DIED");
        gameOverHeading.Colour = won ? UiFactory.Moss : UiFactory.Blood;
        LocalizedText.Set(gameOverValues[0], game.IsNewBest ? $"{game.CurrentWave}  (new best!)" : $"{game.CurrentWave}");
        LocalizedText.SetLiteral(gameOverValues[1], $"{game.UlmarsKilled}");
        LocalizedText.SetLiteral(gameOverValues[2], $"{game.ThrallsKilled}");
        LocalizedText.SetLiteral(gameOverValues[3], $"{MathF.Round(game.DamageDealt)}");
        var seconds = (int)game.RunSeconds;
        LocalizedText.SetLiteral(gameOverValues[4], $"{seconds / 60:00}:{seconds % 60:00}");
        LocalizedText.SetLiteral(gameOverBoons, BoonSummary());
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
            foreach (var value in gameOverValues.AsSpan(5)) LocalizedText.SetLiteral(value, "—");
            return;
        }
        int kept = game.StonesKept, haul = game.StonesHaul;
        LocalizedText.SetLiteral(gameOverValues[5], kept >= 0 ? $"+{kept} / {Math.Max(haul, kept)}" : haul >= 0 ? $"{haul}" : "…");
        LocalizedText.SetLiteral(gameOverValues[6], $"+{MetaProgress.GloryThisRun}");
        LocalizedText.SetLiteral(gameOverValues[7], $"+{MetaProgress.ValorThisRun}");
    }
}
