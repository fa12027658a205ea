namespace Roguelike.Hud;

/// <summary>All views that are on the screen during a fight, and their places.</summary>
internal sealed class RunViews
{
    /// <summary>Room that stays free below and above the map on a wide touch screen.</summary>
    private const float TouchBelowMap = 32, TouchAboveMap = 320;

    /// <summary>Room that stays free below and above the map where there are no touch controls.</summary>
    private const float BelowMap = 232, AboveMap = 164;

    /// <summary>Scale of the health bar on a touch screen.</summary>
    private const float TouchHealthScale = .8f;

    /// <summary>The wave from which on a run no longer shows the keys.</summary>
    private const int WavesWithHint = 3;

    /// <summary>Distance by which messages stand lower on an upright screen, where the wave and the boons share a corner.</summary>
    private const float UprightNewsOffset = 330;

    /// <summary>Least width of a page with room for messages beside the party's table.</summary>
    private const float WidePage = 1700;

    /// <summary>Place of the health bar: from the lower left corner or, on a touch screen, from the upper left one.</summary>
    private static readonly Vector2 LowerCorner = new(32), TouchCorner = new(32, -140);

    private readonly RoguelikeGameController game;
    private readonly UlmarUiSkin skin;
    private readonly InputHints device;
    private readonly HealthBarView health;
    private readonly LowHealthRim rim;
    private readonly WaveView wave;
    private readonly FallenView fallen;
    private readonly AbilityBarView abilities;
    private readonly ComboView combo;
    private readonly CounterPrompt counter;
    private readonly BoonListView boons;
    private readonly DeedToast deeds;
    private readonly RouteMapView map;
    private readonly ControlsHint? hint;
    private readonly TouchControls? touch;
    private readonly Box news;
    private readonly Image? mapButton;
    private CoopStatsView? partyTable;
    private PlayerController? hero;

    /// <summary>Real time until which deeds wait, since something lies over their place or is about to.</summary>
    private double deedsWaitUntil;

    /// <param name="openBoons">Opens the map if true, or else the list of all boons.</param>
    public RunViews(Box canvas, RoguelikeGameController game, UlmarUiSkin skin, InputHints device, Action<bool> openBoons, Action toggleBoons)
    {
        (this.game, this.skin, this.device) = (game, skin, device);
        var onGlass = TouchControls.Enabled;
        rim = new(canvas);
        Root = canvas.Group("HudRoot");
        health = HealthBarView.Create(Root);
        health.Get<Image>()!.Colour = MenuParts.FightTint;
        if (onGlass) health.Box.Place(Anchor.TopLeft, Anchor.TopLeft, TouchCorner, HealthBarView.Size).Scale = new(TouchHealthScale);
        else health.Box.Place(Anchor.BottomLeft, Anchor.BottomLeft, LowerCorner, HealthBarView.Size);
        wave = new(Root, game);
        abilities = new(Root, skin, device, onGlass);
        combo = new(Root, onGlass);
        counter = new(Root);
        if (!onGlass) mapButton = BuildMapButton(device, () => openBoons(true));
        // The thumbs' zones fill the screen, so everything else that can be tapped must lie above them.
        if (onGlass) touch = TouchControls.Create(skin, Root, game);
        boons = new(Root, skin, device, onGlass, toggleBoons);
        if (!onGlass)
        {
            hint = new(Root, device);
            device.Changed += RebuildHint;
        }
        news = Root.Group("News");
        Banner = new(news, wave, boons);
        fallen = new(news, game, Banner);
        deeds = new(news);
        map = onGlass
            ? RouteMapView.Create(skin, Root, TouchBelowMap, TouchAboveMap, shiftX: -80)
            : RouteMapView.Create(skin, Root, BelowMap, AboveMap, shiftX: 0, device);
        EntranceAnimation.On(Root, 0, seconds: .6f);
        Follow(game.Hero);
    }

    /// <summary>Part of the screen that contains the views.</summary>
    public Box Root { get; }

    public RunBanner Banner { get; }

    public int AbilitySlotCount => abilities.SlotCount;

    /// <summary>Whether a gamepad has taken over from the controls on the touch screen.</summary>
    public bool IsTouchHidden => touch != null && touch.Hidden;

    /// <summary>Returns the views by name, shown or hidden. None of them may cover another.</summary>
    public IEnumerable<(string Name, Box Region)> Regions()
    {
        if (touch != null && !touch.Hidden)
            foreach (var region in touch.Regions()) yield return region;
        yield return ("health", health.Box);
        yield return ("abilities", abilities.Box);
        yield return ("wave", wave.Box);
        yield return ("boons", boons.Box);
        if (hint is not null) yield return ("hint", hint.Box);
        yield return ("counter", counter.Box);
        yield return ("combo", combo.Box);
        yield return ("routemap", map.Get<Box>()!);
    }

    /// <summary>Shows another hero's health and boons from now on.</summary>
    public void Follow(PlayerController? newHero)
    {
        if (hero != null && hero.Health != null)
        {
            hero.Health.OnHealthChanged -= HandleHealth;
            hero.Stats.OnModifierAcquired -= HandleModifier;
        }
        hero = newHero;
        if (touch != null && newHero != null && newHero.CommandSource is KeyboardCommandSource)
        {
            newHero.CommandSource = touch;
            // On a guest's machine the network reads the player's commands through this sampler.
            if (newHero.Get<HeroNetwork>() is { } remoteHero) remoteHero.LocalSampler = touch;
        }
        if (newHero != null && newHero.Health != null)
        {
            newHero.Health.OnHealthChanged += HandleHealth;
            newHero.Stats.OnModifierAcquired += HandleModifier;
        }
        HandleHealth(0);
        boons.Show(hero);
    }

    public void ShowWave(int number) => wave.Show(number);

    public void ShowDeed(News.DeedEarned deed) => deeds.Add(deed);

    public void RefreshLanguage()
    {
        RebuildHint();
        boons.Show(hero);
    }

    /// <summary>Updates the messages, even while another page covers them.</summary>
    public void RefreshNews()
    {
        fallen.Refresh();
        // The map appears a moment after a card has been chosen, and would cover a deed that was told in between.
        // A deed that has waited for the end of a boss would appear just as the player reaches the hoard, whose cards would cover it.
        var areWaiting = Clock.RealNow < deedsWaitUntil;
        var areCovered = Banner.IsMuted || Banner.IsCovered || BoonsView.IsOpen || game.State == RunState.Paused;
        if (Banner.HasBoss || areCovered || areWaiting && map.HoardWaits) deedsWaitUntil = Clock.RealNow + .5f;
        deeds.Refresh(standsLower: fallen.Showing, areCovered, holdsBack: Clock.RealNow < deedsWaitUntil);
    }

    /// <summary>Called in every frame.</summary>
    public void Refresh()
    {
        wave.Refresh();
        if (mapButton != null) mapButton.Owner.SetActive(!PvpMatch.Active);
        Banner.Refresh();
        if (hint is not null && game.Hero != null && hint.HeroClass != game.Hero.Class)
        {
            hint.HeroClass = game.Hero.Class;
            RebuildHint();
        }
        hint?.Refresh(wave.Wave < WavesWithHint);
        rim.Refresh(game.Hero, game.State == RunState.Playing, health);
        if (touch != null && abilities.Showing != touch.Hidden)
        {
            // The bar appears with a gamepad, and the map makes room for it.
            abilities.Box.Owner.SetActive(touch.Hidden);
            PlaceMap(touch.Hidden);
        }
        abilities.Refresh(game.Hero, touch != null && !touch.Hidden ? touch.AbilitySlots : null);
        counter.Show(game.Hero != null && game.Hero.CounterWindowOpen);
        combo.Show(game.Hero != null ? game.Hero.Combo.Count : 0);
        if (map.Refresh(game, held: touch != null && touch.MapHeld, isChoosing: Banner.IsMuted)) Banner.Hide();
        Banner.IsCovered = map.Owner.ActiveSelf;
        // On an upright screen messages stand above that page.
        Banner.IsBehindPause = game.State == RunState.Paused && !Screen.IsPortrait;
    }

    /// <summary>Shows the party's table as soon as there is a party. Returns whether the table is new.</summary>
    public bool ShowParty()
    {
        if (!RoguelikeNetworkManager.IsNetworkActive || partyTable != null) return false;
        partyTable = Banner.Strip = CoopStatsView.Create(skin, Root, "CoopStats", touch != null ? 30 : 24, markBest: false);
        partyTable.Box.Place(Anchor.TopLeft, Anchor.TopLeft, new(32, -132), partyTable.Box.ExtraSize);
        HeroMark.StayBelow(wave.Box, partyTable.Box, boons.Box);
        PlaceStrip();
        CoopSpectator.Create(skin, Root, news, game, device, touch != null);
        return true;
    }

    /// <summary>Places the views for another screen, or for another visible part of it.</summary>
    /// <param name="safe">Left, bottom, right and top of the visible part, as shares of the screen.</param>
    public void Layout(Vector4 safe, float pixelsPerUnit)
    {
        Root.Span(new(safe.X, safe.Y), new(safe.Z, safe.W));
        if (touch == null)
        {
            FitBesideAbilities();
            // In an upright window the map is so wide that it has to lie below the boons.
            map.SetMargins(BelowMap, Root.IsUpright() ? BoonListView.MaxBottom : AboveMap);
            return;
        }
        touch.Layout(pixelsPerUnit, TouchControls.Dpi);
        health.Box.Position = health.Box.Position with { Y = touch.PauseBottom - 16 };
        var upright = Root.IsUpright();
        wave.SetPosition(inCorner: upright);
        boons.Box.Position = new(-28, upright ? -152 : -28);
        // On an upright screen the right thumb's buttons reach to the middle.
        counter.Box.Position = new(0, upright ? 700 : 430);
        PlaceMap(touch.Hidden);
        PlaceStrip();
    }

    /// <summary>Places the map. On an upright screen it has the room between the boons and the right thumb's buttons.</summary>
    private void PlaceMap(bool withPad)
    {
        var upright = Root.IsUpright();
        var below = upright ? 650 : TouchBelowMap;
        // With a pad, the abilities lie below the map instead of the buttons.
        if (withPad) below = abilities.Taken.Y + 16;
        map.SetMargins(below, upright ? TouchAboveMap + 170 : TouchAboveMap);
    }

    private void HandleHealth(float lost)
    {
        if (hero != null && hero.Health != null) health.Show(hero.Health.CurrentHealth, hero.Health.MaxHealth);
    }

    private void HandleModifier(string label) => boons.Show(hero);

    private Image BuildMapButton(InputHints device, Action open)
    {
        var socket = Root.Sprite("MapButton", skin.SlotSocket, Anchor.TopLeft, new(70, -70), new(76));
        MapMountain.Build(socket.Box);
        device.AddKeyOrButton(socket.Box, ("M", -18), ("Back", -18), Anchor.BottomRight, 10, 30);
        // Pads have a button for it, and would leave an open page for it.
        socket.Tappable(open).TakesFocus = false;
        return socket;
    }

    private void RebuildHint()
    {
        hint?.Rebuild();
        FitBesideAbilities();
    }

    /// <summary>Shrinks the health bar and the hints on a narrow screen, since they share its lower edge with the abilities.</summary>
    private void FitBesideAbilities()
    {
        const float margin = 36, hintMargin = 40, page = 1920;
        if (hint is null) return;
        var room = (MathF.Min(Root.Size.X, page) - abilities.Taken.X) / 2;
        hint.Box.Scale = new(MathF.Min(1, (room - hintMargin) / hint.Box.ExtraSize.X));
        health.Box.Scale = new(MathF.Min(1, (room - margin) / HealthBarView.Size.X));
    }

    /// <summary>
    /// On a touch screen, places the party's table below the health bar, and messages below the table if they don't fit in beside it.
    /// </summary>
    private void PlaceStrip()
    {
        if (touch == null) return;
        var newsOffset = Root.IsUpright() ? UprightNewsOffset : 0;
        if (partyTable != null)
        {
            var top = health.Box.Position.Y - health.Box.Scale.Y * health.Box.ExtraSize.Y - 14;
            partyTable.Box.Position = partyTable.Box.Position with { Y = top };
            if (Root.Size.X < WidePage) newsOffset = MathF.Max(newsOffset, partyTable.MaxHeight - top + 12 - FallenView.TopOffset);
        }
        news.Fill(Vector2.Zero, new(0, newsOffset));
    }
}
