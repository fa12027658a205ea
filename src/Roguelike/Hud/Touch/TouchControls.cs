
namespace Roguelike.Hud;

/// <summary>
/// The controls on a touch screen: a stick under the left thumb, the view and a cluster of buttons under the right one. Buttons measure
/// the same in millimetres on every screen. All controls are hidden while a pad is in use.
/// </summary>
public sealed partial class TouchControls : Component, IPlayerCommandSource
{
    /// <summary>Seconds for which the button to lock on must be held to lock or unlock. A shorter tap goes on to the next target.</summary>
    private const float LockHoldSeconds = .45f;

    /// <summary>Opacity of all controls.</summary>
    private const float ShownAlpha = .8f;

    private static readonly Colour
        Gold = StoneBronzeUiTheme.Hex(0xFFD152), LockedTint = StoneBronzeUiTheme.Hex(0xB8DBA8), HeavyInk = new(.45f, .3f, .08f);

    private readonly List<TouchPad> buttons = [];
    private readonly TouchPad[] abilityPads = new TouchPad[AbilityBar.SlotCount];
    private RoguelikeGameController game = null!;
    private UlmarUiSkin skin = null!;
    private FadeGroup layer = null!;
    private Image stickBase = null!, stickKnob = null!, strikeGlyph = null!, strikeRing = null!;
    private Image guardGlyph = null!, aimTrack = null!, aimKnob = null!;
    private TouchPad strike = null!, dodge = null!, guard = null!, lockOn = null!, pause = null!, map = null!;

    /// <summary>Pictures of the buttons. The skin's have the same names.</summary>
    public enum Icon
    {
        Attack, Heavy, Guard, Dodge, Lock, Charge, Volley, Pause, Bow, BowHeavy, Axe, AxeHeavy, Kinzhal, Knives, Vanish,
    }

    public static new bool Enabled => PlayDevice.IsTouch;

    /// <summary>Dots per inch for which the controls are laid out, to try other screens. 0 takes the screen's own.</summary>
    public static float DpiOverride { get; set; }

    public static float Dpi => DpiOverride > 0 ? DpiOverride : Screen.Dpi > 0 ? Screen.Dpi : 160;

    /// <summary>Whether the controls are hidden because a pad is in use.</summary>
    public bool Hidden { get; private set; }

    public bool MapHeld => map.Held;

    public AbilitySlotView[] AbilitySlots { get; } = new AbilitySlotView[AbilityBar.SlotCount];

    /// <summary>Height below the screen's upper edge, as a negative number, from which the left corner is free again.</summary>
    public float PauseBottom => -(pause.Box.Size.Y + EdgeMargin);

    private static bool ForcesPad => Platform.Current.GetVariable("ROGUELIKE_PAD") == "1";

    private bool Playing => game.State == RunState.Playing;

    public static TouchControls Create(UlmarUiSkin skin, Box hud, RoguelikeGameController game)
    {
        var touch = hud.Group("Touch").Add<TouchControls>();
        (touch.game, touch.skin) = (game, skin);
        touch.Build();
        return touch;
    }

    /// <summary>Returns all controls by name. None may cover another.</summary>
    public IEnumerable<(string Name, Box Region)> Regions() =>
        [("stick", stickBase.Box), .. buttons.Select(static button => (button.Name, button.Box))];

    protected override void OnUpdate()
    {
        if (!Playing) ReleaseAll();
        ShowButtons();
        if (!Platform.Current.IsMobile && !ForcesPad) return;
        var hidden = ForcesPad || GamepadMap.ActiveThisFrame || Hidden && !Touched();
        if (hidden == Hidden) return;
        Hidden = hidden;
        (layer.Alpha, layer.BlocksPointers) = (hidden ? 0 : ShownAlpha, !hidden);
    }

    private static bool Touched()
    {
        foreach (var pointer in Input.Pointers)
            if (pointer.Pressed) return true;
        return false;
    }

    private void ShowButtons()
    {
        var hero = game.Hero;
        if (hero == null) return;
        map.Owner.SetActive(!PvpMatch.Active);
        var traits = HeroClasses.Of(hero.Class);
        lockOn.Face.Colour = hero.LockedTarget != null ? LockedTint : Colour.White;
        guard.Face.Colour = guardToggle.On ? LockedTint : Colour.White;
        var heavy = attack.Holding || hero.IsChargingHeavy;
        strikeGlyph.Sprite = skin.TouchIcons[heavy ? traits.HeavyIcon : traits.LightIcon];
        strikeGlyph.Colour = heavy ? HeavyInk : UiFactory.Ink;
        guardGlyph.Sprite = skin.TouchIcons[traits.Kit.FightsFromHiding ? Icon.Vanish : Icon.Guard];
        guardGlyph.Colour = UiFactory.Ink.Faded(hero.VanishReadyIn > 0 ? .3f : 1);
        strikeRing.Enabled = hero.IsChargingHeavy;
        strikeRing.Colour = Gold.Faded(.7f + .3f * (float)Math.Sin(9 * Clock.RealNow));
        var aims = attack.Holding && strike.Held && traits.Kit.HasBow;
        aimTrack.Enabled = aimKnob.Enabled = aims;
        var room = (aimTrack.Box.Size.X - aimKnob.Box.Size.X) / 2;
        aimKnob.Box.Position = new(Math.Clamp(aimDrag.X / pixelsPerUnit, -room, room), 0);
        for (var i = 0; i < abilityPads.Length; i++)
        {
            // A guest may not know yet which abilities the hero has learnt, so it shows all of his slots.
            var shown = RoguelikeNetworkManager.IsRemoteClient ? i < hero.AbilitySlots : !string.IsNullOrEmpty(hero.AbilityName(i));
            if (abilityPads[i].Owner.ActiveSelf != shown) abilityPads[i].Owner.SetActive(shown);
        }
    }
}
