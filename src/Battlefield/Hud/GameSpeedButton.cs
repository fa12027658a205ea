using Engine.Input;

namespace Battlefield.Hud;

/// <summary>
/// Button for the speed of the battle: a tap switches between normal and double speed, holding the button gives four times the speed.
/// </summary>
[OnlyOne]
[Requires(typeof(Button))]
public sealed class GameSpeedButton : Component
{
    private const float HoldSeconds = .35f, HeldSpeed = 4;

    private float selectedSpeed, heldFor;

    /// <summary>Whether the player holds the button with Enter or a gamepad's A, which click it when they go down and not when they rise.</summary>
    private bool isHeldByKey;

    public bool IsBoosted { get; private set; }

    /// <summary>The speed that the button shows: 1, 2, or 4 while it is held.</summary>
    public int ShownSpeed => (int)(IsBoosted ? HeldSpeed : selectedSpeed);

    private Button Button => Get<Button>()!;

    private static bool IsKeyHeld => Input.Held(Key.Return) || Input.Held(GamepadMap.A);

    private bool CanInteract => selectedSpeed > 0 && Button.IsUsable && Clock.Scale > 0;

    public void Initialize(float speed) => Clock.Scale = selectedSpeed = speed;

    /// <summary>Ends a press without counting it.</summary>
    public void CancelPress()
    {
        if (Button.IsHeld) Button.CancelPress();
        Release();
    }

    protected override void OnCreate() => Button.Clicked += Toggle;

    protected override void OnUpdate()
    {
        isHeldByKey &= IsKeyHeld && Focus.Selected == Button;
        if (!Button.IsHeld && !isHeldByKey)
        {
            Release();
            return;
        }
        if (!CanInteract)
        {
            CancelPress();
            return;
        }
        heldFor += Clock.RealDelta;
        if (heldFor < HoldSeconds || IsBoosted) return;
        // The key has already switched the speed, which a long press mustn't do.
        if (isHeldByKey) SwitchSpeed();
        (IsBoosted, Clock.Scale) = (true, HeldSpeed);
    }

    protected override void OnDisable() => CancelPress();

    private void Toggle()
    {
        // The end of a long press isn't a tap, so the selected speed stays.
        if (!CanInteract || heldFor >= HoldSeconds) return;
        SwitchSpeed();
        isHeldByKey = IsKeyHeld && Focus.Selected == Button;
    }

    private void SwitchSpeed() => Clock.Scale = selectedSpeed = selectedSpeed == 1 ? 2 : 1;

    private void Release()
    {
        // A speed that was set elsewhere meanwhile, such as by a pause, stays.
        if (IsBoosted && Clock.Scale == HeldSpeed) Clock.Scale = selectedSpeed;
        (IsBoosted, heldFor, isHeldByKey) = (false, 0, false);
    }
}
