using Content.InterfaceArt.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

/// <summary>The page at the end of a run or a match, with its results.</summary>
internal sealed class GameOverPanel
{
    /// <summary>Index of the statistic for stones. Those for glory and valor follow.</summary>
    private const int HaulRow = 5;

    /// <summary>Size of the slab with the results.</summary>
    private const float Width = 760, Height = 560;

    /// <summary>From the middle of the screen up to that of the slab.</summary>
    private const float SlabY = 30;

    /// <summary>Margin at both sides of the slab's lines.</summary>
    private const float Side = 124;

    /// <summary>Size of the gem before the list of boons, and the left edge of that list.</summary>
    private const float GemSize = 20, BoonsLeft = Side + GemSize + 12;

    /// <summary>Upper edge of the two buttons below the slab, side by side on a wide screen, and distance between their middles.</summary>
    private const float ChoicesTop = SlabY - Height / 2 - 34, ChoicesApart = 500;

    /// <summary>Height of the buttons. A thumb needs large ones, since a tap beside them begins the next run.</summary>
    private const float ChoiceHeight = 68, ChoiceHeightOnTouch = 112;

    /// <summary>Scale of the slab on an upright screen, which it nearly fills, so that its letters can be read on a phone.</summary>
    private const float ScaleUpright = 1.35f;

    /// <summary>On an upright screen the buttons stand one below the other: height of the first one's middle, and distance to the second.</summary>
    private const float ChoicesYUpright = SlabY - ScaleUpright * Height / 2 - 70, ChoicesApartUpright = 132;

    /// <summary>Seconds in which only the picture darkens, before the results appear.</summary>
    private const float ResultsDelay = .35f;

    private static readonly string[] Statistics =
        ["Reached wave", "Ulmars slain", "Thralls slain", "Damage dealt", "Survived", "Stone carried home", "Glory won", "Valor won"];

    private readonly RoguelikeGameController game;
    private readonly InputHints device;
    private readonly Label[] values = new Label[Statistics.Length];
    private readonly Label heading, boons, restartLabel;
    private readonly Image gem;
    private readonly Box slab;
    private readonly Box[] choices;

    /// <summary>Parts that are only shown after a run, not after a match.</summary>
    private readonly List<SceneObject> runOnly = [];

    private CoopStatsView? table;

    /// <summary>Glory and valor that the page shows.</summary>
    private (int Glory, int Valor) shownWon;

    public GameOverPanel(Box canvas, RoguelikeGameController game, UlmarUiSkin skin, InputHints device)
    {
        (this.game, this.device) = (game, device);
        var touch = TouchControls.Enabled;
        Root = canvas.Backdrop("GameOverPanel", .5f);
        Root.FullScreen("Blood", skin.Vignette, UiFactory.Blood.Faded(.55f));
        var plate = Root.Plate("Slab", PlateKind.ModalPanel, Anchor.Middle, Anchor.Middle, new(0, SlabY), new(Width, Height));
        plate.Frame(UiFactory.Edges.All, UiFactory.OrnamentInsetSlab);
        slab = plate.Box;
        heading = slab.Label("Died", "YOU DIED", TextRole.Heading, 76, Anchor.Top, new(0, -132), 560, UiFactory.Blood).BestFit(40);
        slab.Rule("Divider", Anchor.Top, new(0, -192), 520);
        var y = -228f;
        for (var i = 0; i < Statistics.Length; i++, y -= 27)
        {
            var name = slab.Label(
                "Stat", Statistics[i], TextRole.Body, 26, Anchor.TopLeft, new(Side, y), 300, UiFactory.MutedInk, TextAlignment.Left);
            values[i] = slab.Label("Value", "", TextRole.Emphasis, 25, Anchor.TopLeft, new(Width - Side, y), 240, alignment: TextAlignment.Right);
            runOnly.AddRange([name.Owner, values[i].Owner]);
        }
        slab.Rule("Divider2", Anchor.Top, new(0, y + 2), 420);
        gem = slab.Sprite("Gem", skin.Gem, Anchor.TopLeft, new(Side + GemSize / 2, y - 26), new(GemSize));
        boons = slab.Label("Boons", "", TextRole.Body, 21, alignment: TextAlignment.TopLeft).BestFit(17);
        boons.Box.Place(Anchor.TopLeft, Anchor.TopLeft, new(BoonsLeft, y - 14), new(Width - Side - BoonsLeft, 50));
        runOnly.AddRange([gem.Owner, boons.Owner]);

        restartLabel = Choice("RestartPlate", "Restart", PlateKind.Primary, touch ? "TAP TO RISE AGAIN" : "PRESS R TO RISE AGAIN");
        Root.Add<PulseText>().Bind(restartLabel);
        var goHome = Choice("HomePlate", "Home", PlateKind.Card, touch ? "RETURN HOME" : "TAB — RETURN HOME");
        goHome.Box.Parent!.Get<Image>()!.Tappable(game.ReturnHome);
        if (!touch)
        {
            device.SetText(restartLabel, "PRESS R TO RISE AGAIN", "START — RISE AGAIN");
            device.SetText(goHome, "TAB — RETURN HOME", "RETURN HOME");
        }
        choices = [restartLabel.Box.Parent!, goHome.Box.Parent!];
        EntranceAnimation.On(Root, 0, seconds: .8f);
        AddLateEntrance(slab, rise: 30);
        Root.Owner.SetActive(false);

        Label Choice(string name, string labelName, PlateKind surface, string label)
        {
            var choice = Root.Plate(name, surface, 1.6f).Box;
            AddLateEntrance(choice);
            return choice.Label(labelName, label, TextRole.Caption, 26, Anchor.Middle, default, 420, StoneBronzeUiTheme.TextOn(surface)).BestFit(18);
        }
    }

    public Box Root { get; }

    /// <summary>Adds the party's table, which marks the best values.</summary>
    public void AddParty(UlmarUiSkin skin)
    {
        table = CoopStatsView.Create(skin, Root, "CoopTable", 30, markBest: true);
        table.Box.Place(Anchor.Top, Anchor.Top, new(0, -16), table.Box.ExtraSize);
        AddLateEntrance(table.Box);
        Layout();
    }

    /// <summary>
    /// Called in every frame. A match is decided before its page opens, so the table is updated early: players who leave in between
    /// still stand on it. After a run, deeds are credited and great bosses may fall while its page is already open.
    /// </summary>
    public void Refresh()
    {
        if (PvpMatch.Current.OrNull() is { Stage: PvpMatch.Phase.Over }) table.OrNull()?.Poll();
        if (game.IsGameOver && shownWon != (MetaProgress.GloryThisRun, MetaProgress.ValorThisRun)) ShowWon();
    }

    /// <summary>Places the buttons. An upright screen has room for two large ones, one above the other, and for a larger slab.</summary>
    public void Layout()
    {
        var upright = Root.IsUpright();
        var height = TouchControls.Enabled ? ChoiceHeightOnTouch : ChoiceHeight;
        // An upright window on a computer has a wider page than a phone, so all of this would be small there.
        var page = Root.Size / UprightLayout.MinPage;
        var zoom = upright ? MathF.Max(MathF.Min(page.X, page.Y), 1) : 1;
        slab.Scale = new(upright ? zoom * ScaleUpright : 1);
        for (var i = 0; i < choices.Length; i++)
        {
            var place = upright ? FromSlab(ChoicesYUpright - ChoicesApartUpright * i)
                : new(ChoicesApart * i - ChoicesApart / 2, ChoicesTop - height / 2);
            choices[i].Place(Anchor.Middle, Anchor.Middle, place, upright ? new(ScaleUpright * Width, ChoiceHeightOnTouch) : new(460, height));
            choices[i].Scale = new(zoom);
        }
        // A wide screen has little room for four rows above the results of a run. In a match the table stands on the page itself.
        if (table != null) table.Box.Scale = new(upright || PvpMatch.Active ? zoom : .83f);

        Vector2 FromSlab(float y) => new(0, SlabY + zoom * (y - SlabY));
    }

    public void Fill()
    {
        if (PvpMatch.Current != null)
        {
            ShowMatch(PvpMatch.Current);
            return;
        }
        var won = BossTrial.Active && BossTrial.Current!.Won;
        LocalizedText.Set(heading, won ? "BOSS FELLED" : "YOU DIED");
        LocalizedText.Set(values[0], game.IsNewBest ? $"{game.CurrentWave}  (new best!)" : $"{game.CurrentWave}");
        LocalizedText.SetLiteral(values[1], $"{game.UlmarsKilled}");
        LocalizedText.SetLiteral(values[2], $"{game.ThrallsKilled}");
        LocalizedText.SetLiteral(values[3], $"{MathF.Round(game.DamageDealt)}");
        var seconds = (int)game.RunSeconds;
        LocalizedText.SetLiteral(values[4], $"{seconds / 60:00}:{seconds % 60:00}");
        LocalizedText.SetLiteral(boons, ClaimedBoons.Summary(game.Hero));
        gem.Colour = ClaimedBoons.RarestColour(game.Hero);
        RefreshHaul();
    }

    /// <summary>Shows what the run brings home, which is only counted a moment after its end.</summary>
    public void RefreshHaul()
    {
        if (BossTrial.Active)
        {
            foreach (var value in values.AsSpan(HaulRow)) LocalizedText.SetLiteral(value, "—");
            return;
        }
        int kept = game.StonesKept, haul = game.StonesHaul;
        LocalizedText.SetLiteral(values[HaulRow], kept >= 0 ? $"+{kept} / {Math.Max(haul, kept)}" : haul >= 0 ? $"{haul}" : "…");
        ShowWon();
    }

    private static void AddLateEntrance(Box part, float rise = 0) => EntranceAnimation.On(part, rise, ResultsDelay, seconds: .5f);

    private void ShowWon()
    {
        shownWon = (MetaProgress.GloryThisRun, MetaProgress.ValorThisRun);
        LocalizedText.SetLiteral(values[HaulRow + 1], $"+{shownWon.Glory}");
        LocalizedText.SetLiteral(values[HaulRow + 2], $"+{shownWon.Valor}");
    }

    private void ShowMatch(PvpMatch match)
    {
        var ownSeat = game.Hero != null && game.Hero.Get<HeroNetwork>() is { } net ? net.Colour : 0;
        var (winner, won) = (match.WinnerSeat, match.WinnerSeat == ownSeat);
        LocalizedText.Set(heading, winner < 0 ? "DRAW" : won ? "VICTORY" : $"{PvpMatch.Mark(winner)} WINS");
        heading.Colour = won ? UiFactory.Moss : UiFactory.Blood;
        foreach (var part in runOnly) part.SetActive(false);
        if (table != null) table.Box.Place(Anchor.Middle, Anchor.Middle, new(0, -20), table.Box.ExtraSize);
        if (TouchControls.Enabled) LocalizedText.Set(restartLabel, "TAP FOR THE TITLE");
        else device.SetText(restartLabel, "PRESS R FOR THE TITLE", "START — TO THE TITLE");
        Log.Info($"[PvP] result screen: {(winner < 0 ? "draw" : PvpMatch.Mark(winner) + " wins")}, own seat {PvpMatch.Mark(ownSeat)}");
    }
}
