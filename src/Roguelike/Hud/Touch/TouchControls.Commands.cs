namespace Roguelike.Hud;

public sealed partial class TouchControls
{
    private const int NoFinger = int.MinValue;

    /// <summary>Share of the stick's way that doesn't count yet.</summary>
    private const float DeadShare = .12f;

    /// <summary>How far a thumb that aims a bow on its button turns the view, as a share of what a thumb on the picture does.</summary>
    private const float AimLookShare = .75f;

    /// <summary>How far a thumb tilts the view, as a share of how far it turns it.</summary>
    private const float PitchShare = .7f;

    private static float? lookDegreesPerMm;

    private readonly TapHoldButton attack = new();
    private readonly GuardToggle guardToggle = new();
    private readonly KeyboardCommandSource otherDevices = new();
    private int stickFinger = NoFinger, lookFinger = NoFinger, aimFinger = NoFinger, lastRead = -10, presses;
    private Vector2 stickCentre, move, lookPixels, aimFrom, aimDrag;
    private float aimSlide;
    private bool struck, dodged, guardTapped, isLocking, lockTapped, lockHeld;

    /// <summary>Degrees by which the view turns for each millimetre that a thumb slides while it aims a bow.</summary>
    public static float AimDegreesPerMm => AimLookShare * LookDegreesPerMm;

    private static float LookDegreesPerMm => lookDegreesPerMm ??= Preferences.GetFloat("Roguelike.TouchLook", 4);

    public PlayerCommands ReadCommands()
    {
        // A page over the fight also takes over fingers that were already on the controls. The stick alone keeps its thumb, so that the hero
        // walks on when the page closes, as he does while a key is held.
        if (KeyboardCommandSource.MenuBlocks(Clock.Frame))
        {
            ReleaseButtons();
            return default;
        }
        var striking = strike.Held || struck;
        struck = false;
        // After a gap, as while the hero lay on the ground, nothing counts that was touched in it, nor a finger that still lies there.
        if (lastRead + 1 < Clock.Frame)
        {
            attack.Resync(striking);
            guardToggle.Clear();
            ForgetPresses();
        }
        lastRead = Clock.Frame;
        var edge = attack.Step(striking, Clock.RealNow);
        var hero = game.Hero;
        var degreesPerPixel = LookDegreesPerMm * MmPerInch / Dpi;
        var aimed = aimFinger != NoFinger && hero != null && hero.AimDraw >= 0 ? AimLookShare * aimSlide : 0;
        // Pad and keyboard still work; only their stick gives way to the one on the glass.
        var commands = otherDevices.ReadCommands();
        if (move.LengthSquared() >= 1e-10f) commands.Move = move;
        commands.LightAttack |= edge == TapHoldButton.Edge.Tap;
        commands.HeavyAttack |= edge == TapHoldButton.Edge.HoldStart;
        commands.HeavyHeld |= attack.Holding;
        commands.Dodge |= dodged;
        commands.ToggleLockOn |= lockHeld;
        commands.CycleTarget |= lockTapped;
        commands.AbilityPresses |= (byte)presses;
        commands.CameraYawDelta += degreesPerPixel * (lookPixels.X + aimed);
        commands.CameraPitchDelta -= PitchShare * degreesPerPixel * lookPixels.Y;
        if (hero != null) ApplyGuard(ref commands, hero);
        ForgetPresses();
        return commands;
    }

    /// <summary>
    /// Adds the button to guard to the commands. For a hero who can block, a tap raises his guard and another one lowers it, as do a dodge, a
    /// heavy blow and an ability.
    /// </summary>
    private void ApplyGuard(ref PlayerCommands commands, PlayerController hero)
    {
        if (hero.Kit.FightsFromHiding)
        {
            guardToggle.Clear();
            commands.Guard |= guardTapped;
            return;
        }
        if (guardTapped)
        {
            guardToggle.Tap();
            Log.Info($"[Roguelike] guard toggle {(guardToggle.On ? "on" : "off")}");
        }
        string? endedBy = null;
        if (commands.Dodge) endedBy = "dodge";
        else if (commands.HeavyAttack) endedBy = "heavy";
        else if (commands.AbilityPresses != 0) endedBy = "ability";
        if (guardToggle.On && endedBy is not null)
        {
            guardToggle.Clear();
            Log.Info($"[Roguelike] guard toggle off ({endedBy})");
        }
        if (guardToggle.On && commands.LightAttack)
        {
            var tap = guardToggle.AttackTap(Clock.RealNow);
            commands.LightAttack = tap != GuardToggle.Attack.Swallowed;
            var meaning = tap switch
            {
                GuardToggle.Attack.Push => "push",
                GuardToggle.Attack.FollowUpLight => "follow-up light, guard off",
                _ => "swallowed (push cooldown)",
            };
            Log.Info($"[Roguelike] guard toggle attack tap: {meaning}");
        }
        commands.Guard |= guardToggle.On;
    }

    private void PressStick(Pointer finger)
    {
        if (!Playing || stickFinger != NoFinger) return;
        stickFinger = finger.Id;
        stickCentre = OnPage(finger.Position);
        stickBase.Box.Position = stickCentre;
        stickBase.Colour = Colour.White.Faded(.6f);
        DragStick(finger);
    }

    private void DragStick(Pointer finger)
    {
        if (finger.Id != stickFinger) return;
        var reach = stickBase.Box.ExtraSize.X / 2;
        var pull = OnPage(finger.Position) - stickCentre;
        if (pull.Length() > reach) pull = pull.Unit() * reach;
        stickKnob.Box.Position = pull;
        var share = pull.Length() / reach;
        move = share < DeadShare ? default : pull.Unit() * Math.Clamp((share - DeadShare) / (1 - DeadShare), 0, 1);
    }

    private void LiftStick(Pointer finger)
    {
        if (finger.Id == stickFinger) ReleaseStick();
    }

    private void ReleaseStick()
    {
        stickFinger = NoFinger;
        move = default;
        stickKnob.Box.Position = default;
        stickBase.Box.Position = stickIdle;
        stickBase.Colour = Colour.White.Faded(IdleAlpha);
    }

    private void PressLook(Pointer finger)
    {
        if (Playing && lookFinger == NoFinger) lookFinger = finger.Id;
    }

    private void DragLook(Pointer finger)
    {
        if (finger.Id == lookFinger) lookPixels += finger.Delta;
    }

    private void LiftLook(Pointer finger)
    {
        if (finger.Id == lookFinger) lookFinger = NoFinger;
    }

    private void PressStrike(Pointer finger)
    {
        struck = true;
        aimFinger = finger.Id;
        aimFrom = finger.Position;
        aimDrag = default;
    }

    private void DragStrike(Pointer finger)
    {
        if (finger.Id != aimFinger) return;
        aimDrag = finger.Position - aimFrom;
        aimSlide += finger.Delta.X;
    }

    private void LiftStrike(Pointer finger)
    {
        if (finger.Id == aimFinger) aimFinger = NoFinger;
    }

    private void ReleaseAll()
    {
        if (stickFinger != NoFinger) ReleaseStick();
        ReleaseButtons();
    }

    /// <summary>Lets go of everything but the stick.</summary>
    private void ReleaseButtons()
    {
        lookFinger = aimFinger = NoFinger;
        struck = isLocking = false;
        ForgetPresses();
    }

    private void ForgetPresses()
    {
        dodged = guardTapped = lockTapped = lockHeld = false;
        presses = 0;
        aimSlide = 0;
        lookPixels = default;
    }

    /// <summary>Converts a pixel of the screen to units from the lower left corner of the controls.</summary>
    private Vector2 OnPage(Vector2 pixel)
    {
        var page = Get<Box>()!;
        return (pixel - page.OnScreen().Low) / pixelsPerUnit;
    }
}
