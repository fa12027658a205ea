/*
 * Builds the display shown during a run and keeps it in step with the game: health, wave, combo,
 * counter prompt, upgrades and key hints. BuildHud creates the widgets and has to run before the
 * refresh methods, which write to the fields it fills. Those methods read the game anew on each
 * call and cope with a missing hero. The hints are measured as they are built, so RebuildHint
 * destroys and builds them again, and FitBesideAbilities shrinks them to the room the ability bar
 * leaves.
 */
using Content.Skin.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

public sealed partial class RoguelikeHUD
{
    /// <summary>
    /// The line for the rest sits at a fixed -276, which is 116 + 40 × 4, the place of a fifth row.
    /// A different count here means moving it too.
    /// </summary>
    private const int MaxBoonRows = 4;

    private static readonly Colour ComboBronze = new(.86f, .56f, .3f), ComboGold = new(1, .85f, .3f);

    private readonly Image[] boonGems = new Image[MaxBoonRows];
    private readonly Label[] boonNames = new Label[MaxBoonRows];
    private HealthBarView healthBar = null!;
    private Image wavePlaque = null!, fallenPlaque = null!, comboPlate = null!, counterPrompt = null!, boonPanel = null!;
    private FadeGroup plaqueGroup = null!, hintGroup = null!;
    private Label waveText = null!, enemiesText = null!, fallenTitle = null!, fallenHint = null!, comboText = null!, counterText = null!, boonMore = null!;
    private Box hint = null!, plaqueWords = null!;
    /// <summary>
    /// What the display last showed. shownCombo is 0 while the combo plate is hidden; shownWave is
    /// 0 until RefreshWave first runs, which BuildHint counts as an early wave.
    /// </summary>
    private int shownWave, shownCombo;
    private float plaqueHiddenUntil, heartPhase;

    private void BuildHud(Box hud)
    {
        healthBar = HealthBarView.Create(hud);
        if (Touch) healthBar.Box.Place(TopLeft, TopLeft, new(32, -140), HealthBarView.Size).Scale = new(.8f);
        else healthBar.Box.Place(BottomLeft, BottomLeft, new(32), HealthBarView.Size);

        wavePlaque = hud.Plate("WavePlaque", Surface.Panel, Top, Top, new(0, -20), new(420, 124), 1.25f);
        wavePlaque.Frame(UiFactory.Edges.None);
        plaqueGroup = wavePlaque.Add<FadeGroup>();
        plaqueWords = wavePlaque.Box.Group("Words");
        waveText = plaqueWords.Label("Wave", "", TextRole.Heading, 40, Top, new(0, -46), 230);
        Flank(plaqueWords, Top, 135, -46);
        enemiesText = plaqueWords.Label("Foes", "", TextRole.Small, 22, Top, new(0, -88), 330, UiFactory.MutedInk);

        fallenPlaque = hud.Plate("FallenPlaque", Surface.Panel, Top, Top, new(0, -152), new(820, 96), 1.25f);
        fallenTitle = fallenPlaque.Box.Label("Fallen", "", TextRole.Small, 26, Top, new(0, -30), 780);
        fallenHint = fallenPlaque.Box.Label("FallenHint", "", TextRole.Small, 22, Top, new(0, -64), 780, UiFactory.MutedInk);
        fallenPlaque.Owner.SetActive(false);

        // Must come before BuildHint, which ends in FitBesideAbilities and reads the size of the
        // ability bar.
        BuildAbilityBar(hud);
        comboPlate = Touch
            ? hud.Plate("Combo", Surface.Selection, LeftMiddle, LeftMiddle, new(40, 60), new(190, 96), 1.6f)
            : hud.Plate("Combo", Surface.Selection, Top, Top, new(330, -34), new(190, 96), 1.6f);
        comboText = Filling(comboPlate, "Count", TextRole.Heading, 58);
        counterPrompt = hud.Plate("CounterPrompt", Surface.Selection, Bottom, Centre, new(0, Touch ? 430 : 276), new(560, 68), 1.6f);
        counterText = Filling(counterPrompt, "Text", TextRole.Caption, 30);
        LocalizedText.Set(counterText, "COUNTER  —  STRIKE");
        if (!Touch) BuildMapButton(hud);
        BuildBoonPanel(hud);
        BuildHint(hud);
        if (Touch) touch = TouchControls.Create(skin, hud, game);
        banner = AnnouncementBanner.Create(hud);
        banner.Get<Box>()!.Place(Top, Centre, new(0, BannerHeight), BannerSize);
        BuildDeedToast(hud);
        routeMap = Touch
            ? RouteMapView.Create(skin, hud, EdgeBelowMap, top: 320, shiftX: -80, keyCap: false)
            : RouteMapView.Create(skin, hud, bottom: 232, top: 164, shiftX: 0, keyCap: true);

        // Stretches a one-line label over the plate and hides the plate, so the combo and the
        // counter prompt stay out of sight until their refresh methods switch them on.
        Label Filling(Image plate, string name, TextRole role, float size)
        {
            var text = plate.Box.Label(name, "", role, size, UiFactory.Chalk);
            text.Style = text.Style with { Wraps = false };
            text.Box.Fill();
            plate.Owner.SetActive(false);
            return text;
        }
    }

    private void RefreshHealth()
    {
        if (game.Hero != null && game.Hero.Health != null) healthBar.Show(game.Hero.Health.CurrentHealth, game.Hero.Health.MaxHealth);
    }

    private void RefreshWave()
    {
        // Never below 1: before the waves exist, or while their number is 0, the plaque reads WAVE
        // 1.
        shownWave = Math.Max(game.Waves != null ? game.Waves.WaveNumber : 1, 1);
        LocalizedText.Set(waveText, $"WAVE {shownWave}");
    }

    private void RefreshLowHealthVignette()
    {
        if (game.Hero == null || game.Hero.Health == null) return;
        var health = game.Hero.Health.NormalizedHealth;
        // At zero health or outside play both the edge and the flash are set to 0 rather than left
        // at their last strength.
        var off = health <= 0 || game.State != RunState.Playing;
        heartPhase += Clock.RealDelta * LowHealthCue.BeatRate(health);
        // Keeps only the fraction, so .95 + .1 goes on at .05 and the phase can't grow over a long
        // run.
        heartPhase -= MathF.Floor(heartPhase);
        var edge = off ? 0 : LowHealthCue.Edge(health, heartPhase);
        lowHealthVignette.Colour = lowHealthVignette.Colour with { A = edge };
        healthBar.Flash(!off && health < LowHealthCue.FlashFrom ? LowHealthCue.Beat(heartPhase) : 0);
    }

    private void RefreshCounterPrompt()
    {
        var open = game.Hero != null && game.Hero.CounterWindowOpen;
        if (counterPrompt.Owner.ActiveSelf != open) counterPrompt.Owner.SetActive(open);
        // The sine swings between -1 and 1, so the strength runs from .3 to 1, nearly twice a
        // second (12 / 2π ≈ 1.9).
        if (open) counterText.Colour = UiFactory.Chalk.Faded(.65f + .35f * MathF.Sin(12 * Clock.RealNow));
    }

    private void RefreshCombo()
    {
        var count = game.Hero != null ? game.Hero.Combo.Count : 0;
        var shown = count >= 3;
        if (comboPlate.Owner.ActiveSelf != shown) comboPlate.Owner.SetActive(shown);
        if (!shown)
        {
            // Forgetting the count makes the next combo swell again even if it comes back at the
            // same number, say 3 after 3.
            shownCombo = 0;
            return;
        }
        if (count != shownCombo)
        {
            shownCombo = count;
            LocalizedText.SetLiteral(comboText, $"×{count}");
            comboText.Colour = count >= 25 ? ComboGold : count >= 10 ? ComboBronze : UiFactory.Chalk;
            comboPlate.Box.Scale = new(1.18f);
        }
        comboPlate.Box.Scale = new(Smooth.Toward(comboPlate.Box.Scale.X, 1, 1.5f * Clock.RealDelta));
    }

    private void BuildMapButton(Box hud)
    {
        var socket = hud.Sprite("MapButton", skin.SlotSocket, TopLeft, new(70, -70), new(76));
        MapMountain.Build(socket.Box);
        KeyOrButton(socket.Box, ("M", -18), ("Back", -18), BottomRight, 10, 30);
        socket.Tappable(() => OpenBoons(map: true));
    }

    private void BuildBoonPanel(Box hud)
    {
        boonPanel = hud.Plate("BoonPanel", Surface.Panel, TopRight, TopRight, new(-28), new(400, 162), 1.25f);
        boonPanel.Frame(UiFactory.Edges.All);
        boonPanel.Box.Label("Heading", "UPGRADES", TextRole.Caption, 24, Top, new(0, -52), 200);
        boonPanel.Box.Rule("Divider", Top, new(0, -82), 240);
        if (!Touch) KeyOrButton(boonPanel.Box, ("B", 326), ("Back", 300), TopLeft, -52, 34);
        boonPanel.Tappable(ToggleBoons);
        for (var i = 0; i < MaxBoonRows; i++)
        {
            boonGems[i] = boonPanel.Box.Sprite("Gem", skin.Gem, TopLeft, new(46, -(116 + 40 * i)), new(20));
            boonNames[i] = boonPanel.Box.Label(
                "Boon", "", TextRole.Body, 20, TopLeft, new(66, -(116 + 40 * i)), 300, alignment: TextAlignment.Left);
            boonNames[i].Style = boonNames[i].Style with { Overflow = TextOverflow.Ellipsis };
        }
        boonMore = boonPanel.Box.Label(
            "More", "", TextRole.Small, 19, TopLeft, new(66, -276), 300, UiFactory.MutedInk, TextAlignment.Left);
    }

    /// <summary>The last boons that are new, each with how often the hero has it.</summary>
    private void RefreshBoonList()
    {
        // GroupBy keeps the order in which each name first appeared, so another copy raises the
        // count but doesn't move the row. With A, B, C, D, E, A the rows are B to E, and A, though
        // taken last, is the one behind "+1 more".
        var labels = (boundHero != null ? boundHero.Stats!.Acquired : []).GroupBy(static label => label).ToList();
        var skip = Math.Max(0, labels.Count - MaxBoonRows);
        for (var i = 0; i < MaxBoonRows; i++)
        {
            var row = skip + i < labels.Count ? labels[skip + i] : null;
            boonGems[i].Owner.SetActive(row is not null);
            // With no boons the first name label stays on without its gem, to carry the words set
            // after the loop.
            boonNames[i].Owner.SetActive(row is not null || labels.Count == 0 && i == 0);
            if (row is null) continue;
            LocalizedText.Set(boonNames[i], row.Count() > 1 ? $"{row.Key} x{row.Count()}" : row.Key);
            boonGems[i].Colour = GemColour(row.Key);
        }
        if (labels.Count == 0) LocalizedText.Set(boonNames[0], "No upgrades claimed");
        boonMore.Owner.SetActive(skip > 0);
        if (skip > 0) LocalizedText.Set(boonMore, $"+{skip} more");
        // The extra line counts only when something is left out: no names give 1 line and a height
        // of 162, six names give 4 + 1 = 5 lines and 322.
        var lines = Math.Max(1, Math.Min(labels.Count, MaxBoonRows) + (skip > 0 ? 1 : 0));
        boonPanel.Box.Extra = boonPanel.Box.Extra with { Y = 40 * lines + 122 };
    }

    private BoonInventory? Inventory() => boundHero != null ? boundHero.Get<BoonInventory>() : null;

    /// <summary>
    /// Takes the rarity of the last claimed boon with this name; without an inventory or a match
    /// the colour is UnknownRarity.
    /// </summary>
    private Colour GemColour(string label) =>
        Inventory().OrNull()?.Claimed.LastOrDefault(boon => boon.Name == label) is { } claimed ? RarityInfo.Of(claimed.Rarity).Accent : UnknownRarity;

    private void BuildHint(Box hud)
    {
        var strip = hud.Plate("Hint", Surface.Card, 1.8f);
        hint = strip.Box;
        (string Key, string Does)[][] rows = padKeys
            ? [[("X", "strike"), ("A", "dodge")], [("LT", "guard"), ("LT+X", "push")], [("R3", "lock on"), ("Start", "pause")]]
            :
            [
                [("LMB J", "strike"), ("Space", "dodge")], [("RMB", "guard"), ("RMB+LMB", "push")],
                [("MMB", "lock on"), ("Tab", "switch"), ("Esc", "pause")],
            ];
        // In one row nobody could read them beside the abilities.
        float widest = 0, rowHeight = 44;
        for (var row = 0; row < rows.Length; row++)
        {
            // KeyHint takes the x where a hint starts and returns where the row can go on, so each
            // row grows with its words and the widest sets the width of the strip. Three rows lie
            // at 44, 0 and -44.
            var x = 22f;
            foreach (var (key, does) in rows[row])
                x = hint.KeyHint(key, does, LeftMiddle, x, rowHeight * ((rows.Length - 1) / 2f - row), 34, 19, UiFactory.MutedInk, padKeys) + 20;
            widest = MathF.Max(widest, x);
        }
        hint.Place(BottomRight, BottomRight, new(-28, 32), new(widest + 2, rows.Length * rowHeight + 12));
        hintGroup = strip.Add<FadeGroup>();
        hintGroup.Alpha = shownWave < 3 ? 1 : 0;
        // Hidden rather than left out for touch, as FitBesideAbilities and RebuildHint use hint in
        // either case.
        strip.Owner.SetActive(!Touch);
        FitBesideAbilities();
    }

    /// <summary>Health and hints share the lower edge with the abilities, and give way where the screen is narrow.</summary>
    private void FitBesideAbilities()
    {
        const float margin = 36, hintMargin = 40, page = 1920;
        // Half of what the ability bar leaves free, counting at most 1920 of the width. With 2560
        // and a bar 800 wide that is (1920 - 800) / 2 = 560, so a hint strip over 520 wide
        // shrinks.
        var room = (MathF.Min(hudRoot.Size.X, page) - abilityBar.Box.Extra.X * abilityBar.Box.Scale.X) / 2;
        hint.Scale = new(MathF.Min(1, (room - hintMargin) / hint.Extra.X));
        if (!Touch) healthBar.Box.Scale = new(MathF.Min(1, (room - margin) / HealthBarView.Size.X));
    }

    /// <summary>Its width follows its words.</summary>
    private void RebuildHint()
    {
        // The place among the siblings has to be read before the strip is destroyed; the new one
        // is then moved back there.
        var place = hint.Transform.SiblingIndex;
        hint.Owner.DestroyNow();
        BuildHint(hudRoot);
        hint.Reorder(place);
    }
}
