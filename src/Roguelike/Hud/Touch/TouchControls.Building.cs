namespace Roguelike.Hud;

public sealed partial class TouchControls
{
    /// <summary>
    /// Millimetres on the glass: the diameters of the button that strikes, of those that dodge and guard, and of those for abilities.
    /// </summary>
    private const float AttackMm = 14, ButtonMm = 10.5f, AbilityMm = 9;

    /// <summary>Millimetres of the buttons that are rarely needed, and of the stick.</summary>
    private const float SmallMm = 8, StickMm = 20;

    /// <summary>Millimetres between two buttons.</summary>
    private const float GapMm = 1.6f;

    private const float MmPerInch = 25.4f;
    private const float EdgeMargin = 32, IdleAlpha = .35f;

    /// <summary>Length and thickness of the track on which a bow is aimed, as multiples of the strike button's size.</summary>
    private const float AimTrackScale = 1.75f, AimTrackThickness = .1f;

    /// <summary>Size of the track's knob, in the same measure.</summary>
    private const float AimKnobScale = .36f;

    private static readonly Vector2 Middle = new(.5f), LowLeft = default, LowRight = new(1, 0), HighLeft = new(0, 1);

    private float pixelsPerUnit = 1;
    private Vector2 stickIdle;

    /// <summary>Gives all controls their size and place on this screen.</summary>
    public void Layout(float scale, float dpi)
    {
        pixelsPerUnit = MathF.Max(scale, .01f);
        float attackSize = ButtonSize(AttackMm), button = ButtonSize(ButtonMm), ability = ButtonSize(AbilityMm), small = ButtonSize(SmallMm);
        var (stick, gap) = (Math.Clamp(Units(StickMm), 160, 380), Units(GapMm));
        // Distances of the buttons' middles from the edges of the right corner, in three rows around the strike button.
        var nearRow = button / 2 + EdgeMargin;
        var middleRow = attackSize + EdgeMargin + gap + button / 2;
        var farRow = middleRow + button / 2 + gap + ability / 2;
        Put(strike, LowRight, new(-attackSize / 2 - EdgeMargin, attackSize / 2 + EdgeMargin), attackSize);
        Put(dodge, LowRight, new(-nearRow, middleRow), button);
        Put(guard, LowRight, new(-middleRow, nearRow), button);
        ReadOnlySpan<Vector2> cluster =
        [
            new(middleRow, middleRow), new(nearRow, farRow), new(farRow, nearRow), new(middleRow, farRow), new(farRow, middleRow),
            new(farRow, farRow),
        ];
        for (var i = 0; i < abilityPads.Length; i++)
        {
            Put(abilityPads[i], LowRight, new(-cluster[i].X, cluster[i].Y), ability);
            AbilitySlots[i].Get<Box>()!.Scale = new(ability / AbilitySlotView.SocketSize);
        }
        // On an upright screen the stick takes this button's usual place, but there is room above the others.
        var (edge, beyond) = (small / 2 + EdgeMargin, farRow + ability / 2 + gap + small / 2);
        Put(lockOn, LowRight, Screen.IsPortrait ? new(-edge, beyond) : new(-beyond, edge), small);
        Put(pause, HighLeft, new(small / 2 + EdgeMargin, -small / 2 - EdgeMargin), small);
        Put(map, HighLeft, new(EdgeMargin + 1.5f * small + 4 * gap, -small / 2 - EdgeMargin), small);
        // On dense screens the track's usual length would run off the edge.
        aimTrack.Box.ExtraSize = new(MathF.Min(AimTrackScale * attackSize, attackSize + 2 * EdgeMargin), AimTrackThickness * attackSize);
        aimKnob.Box.ExtraSize = new(AimKnobScale * attackSize);
        stickIdle = new(stick / 2 + EdgeMargin);
        (stickBase.Box.ExtraSize, stickKnob.Box.ExtraSize) = (new(stick), new(.42f * stick));
        ReleaseStick();

        float Units(float millimetres) => millimetres / MmPerInch * dpi / pixelsPerUnit;

        float ButtonSize(float millimetres) => Math.Clamp(Units(millimetres), 70, 260);

        static void Put(TouchPad pad, Vector2 corner, Vector2 position, float size) => pad.Box.Place(corner, Middle, position, new(size));
    }

    private void Build()
    {
        layer = Add<FadeGroup>();
        layer.Alpha = ShownAlpha;
        var page = Get<Box>()!;
        Zone("MoveZone", 0, PressStick, DragStick, LiftStick);
        Zone("LookZone", .5f, PressLook, DragLook, LiftLook);
        stickBase = page.Sprite("Stick", skin.SlotSocket, LowLeft, default, default, Colour.White.Faded(IdleAlpha));
        // The knob may reach beyond the screen, under a thumb at its edge.
        stickKnob = stickBase.Box.Sprite("FxKnob", skin.Disc, Middle, default, default, UiFactory.Chalk.Faded(.8f));
        (strike, strikeGlyph) = AddButton("strike", Icon.Attack);
        (dodge, _) = AddButton("dodge", Icon.Dodge);
        (guard, guardGlyph) = AddButton("guard", Icon.Guard);
        (lockOn, _) = AddButton("lock", Icon.Lock);
        strikeRing = strike.Box.Image("Charge", skin.SlotReady, Gold);
        strikeRing.Box.Fill().Reorder(0);
        aimTrack = strike.Box.Sprite("AimTrack", skin.BarFill, Middle, default, default, UiFactory.Chalk.Faded(.55f));
        aimKnob = strike.Box.Sprite("AimKnob", skin.Disc, Middle, default, default, Gold);
        for (var i = 0; i < abilityPads.Length; i++)
        {
            var slot = i;
            abilityPads[i] = AddPad(page, $"ability{i + 1}", null, shrinks: true);
            buttons.Add(abilityPads[i]);
            abilityPads[i].Down = _ => presses |= 1 << slot;
            var view = AbilitySlots[i] = AbilitySlotView.Create(skin, abilityPads[i].Box, AbilityBar.SlotKeys[i]);
            view.HideCaptions();
            view.Get<Box>()!.Place(Middle, Middle, default, new(AbilitySlotView.SocketSize));
        }
        (pause, _) = AddButton("pause", Icon.Pause);
        (map, _) = AddButton("map", null);
        MapMountain.Build(map.Box);
        (strike.Down, strike.Dragged, strike.Up) = (PressStrike, DragStrike, LiftStrike);
        dodge.Down = _ => dodged = true;
        guard.Down = _ => guardTapped = true;
        lockOn.Down = _ => isLocking = true;
        lockOn.Up = finger =>
        {
            if (!isLocking || finger.Cancelled) return;
            if (Clock.RealNow - lockOn.PressedAt >= LockHoldSeconds) lockHeld = true;
            else lockTapped = true;
        };
        pause.CanPress = null;
        pause.Down = _ => game.Pause();

        void Zone(string name, float leftShare, Action<Pointer> down, Action<Pointer> drag, Action<Pointer> up)
        {
            var zone = AddPad(page, name, null, shrinks: false);
            zone.Box.Span(new(leftShare, 0), new(leftShare + .5f, 1));
            (zone.Down, zone.Dragged, zone.Up, zone.CanPress) = (down, drag, up, null);
        }

        (TouchPad, Image) AddButton(string name, Icon? icon)
        {
            var pad = AddPad(page, name, skin.SlotSocket, shrinks: true);
            buttons.Add(pad);
            var glyph = pad.Box.Image("Glyph", icon is { } drawn ? skin.TouchIcons[drawn] : null, UiFactory.Ink);
            glyph.Box.Span(new(.25f), new(.75f));
            glyph.Enabled = icon is not null;
            return (pad, glyph);
        }
    }

    private TouchPad AddPad(Box parent, string name, Sprite? sprite, bool shrinks)
    {
        var face = parent.Image(name, sprite, sprite is null ? Colour.Clear : Colour.White);
        face.TakesPointers = true;
        var pad = face.Add<TouchPad>();
        (pad.ShrinksWhenPressed, pad.CanPress) = (shrinks, () => Playing);
        return pad;
    }
}
