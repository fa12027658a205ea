namespace Battlefield.Hud;

/// <summary>Halo around a button, shown while keys and gamepads act on that button.</summary>
[OnlyOne]
public sealed class FocusHalo : Component
{
    private const float Beyond = 16;

    private Button button = null!;
    private Image halo = null!;

    public static void Around(params ReadOnlySpan<Button> buttons)
    {
        foreach (var button in buttons)
        {
            var halo = button.Get<Box>()!.Image("FxFocus", StoneBronzeUiTheme.Skin.Sprite("halo"), AbilityButton.Aiming);
            halo.Box.Fill(-Beyond);
            var made = halo.Add<FocusHalo>();
            // The halo stays hidden until its button has the focus.
            (made.button, made.halo, halo.Enabled) = (button, halo, false);
        }
    }

    protected override void OnLateUpdate() => halo.Enabled = Focus.Selected == button;
}
