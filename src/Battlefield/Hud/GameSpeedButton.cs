namespace Battlefield.Hud;

/// <summary>How fast the battle runs: a tap changes between one and two, holding the button runs it four times as fast.</summary>
[OnlyOne]
[Requires(typeof(Button))]
public sealed class GameSpeedButton : Component
{
    private const float HoldSeconds = .35f, HeldSpeed = 4;

    private float selectedSpeed, heldFor;

    public bool IsBoosted { get; private set; }

    /// <summary>What the button says.</summary>
    public int ShownSpeed => (int)(IsBoosted ? HeldSpeed : selectedSpeed);

    private Button Button => Get<Button>()!;

    private bool CanInteract => selectedSpeed > 0 && Button.IsUsable && Clock.Scale > 0;

    public void Initialize(float speed) => Clock.Scale = selectedSpeed = speed;

    /// <summary>Ends a press without counting it.</summary>
    public void CancelPress()
    {
        if (Button.IsHeld) Button.TakeBack();
        Release();
    }

    protected override void OnCreate() => Button.Clicked += Toggle;

    protected override void OnUpdate()
    {
        if (!Button.IsHeld)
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
        (IsBoosted, Clock.Scale) = (true, HeldSpeed);
    }

    protected override void OnDisable() => CancelPress();

    private void Toggle()
    {
        // A long press has done its work.
        if (!CanInteract || heldFor >= HoldSeconds) return;
        Clock.Scale = selectedSpeed = selectedSpeed == 1 ? 2 : 1;
    }

    private void Release()
    {
        // Whoever set another pace meanwhile had a reason.
        if (IsBoosted && Clock.Scale == HeldSpeed) Clock.Scale = selectedSpeed;
        (IsBoosted, heldFor) = (false, 0);
    }
}
