namespace Roguelike.Hud;

/// <summary>Two invisible places on the logo. Tapping the left one and soon afterwards the right one opens the trials.</summary>
internal sealed class TrialSecret
{
    private const float MaxTapSeconds = 2;

    private double firstAt = double.NegativeInfinity;

    public TrialSecret(Box logo, Action open)
    {
        AddArea("TrialFirst", -.25f, () => firstAt = Clock.RealNow);
        AddArea("TrialSecond", .25f, () =>
        {
            var waited = (float)(Clock.RealNow - firstAt);
            firstAt = float.NegativeInfinity;
            if (waited > MaxTapSeconds) return;
            Log.Info(LogMarkers.Trial + " secret opened");
            open();
        });

        void AddArea(string name, float shift, Action tapped)
        {
            var area = logo.Image(name, null, Colour.Clear);
            area.Box.Place(new(.5f + shift, .5f), Anchor.Middle, default, new(.22f * logo.ExtraSize.X, .7f * logo.ExtraSize.Y));
            area.TakesPointers = true;
            var button = area.Add<Button>();
            button.Target = area;
            button.TakesFocus = false;
            button.Clicked += tapped;
        }
    }
}
