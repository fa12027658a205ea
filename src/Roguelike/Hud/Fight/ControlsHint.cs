using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

/// <summary>Explains keys or buttons during the first waves of a run.</summary>
internal sealed class ControlsHint
{
    /// <summary>Size of the letters, and height of a row.</summary>
    private const float Letters = 19, RowHeight = 44;

    private static readonly (string Key, string Does)[]
        GuardOnPad = [("LT", "guard"), ("LT+Ⓧ", "push")], GuardOnKeys = [("RMB", "guard"), ("RMB+LMB", "push")],
        // An abrek has smoke and knives instead of a guard.
        SmokeOnPad = [("LT", "smoke"), ("Ⓧ", "knives (hold)")], SmokeOnKeys = [("RMB", "smoke"), ("LMB", "knives (hold)")];

    private readonly Box hud;
    private readonly InputHints device;
    private FadeGroup group;

    public ControlsHint(Box hud, InputHints device)
    {
        (this.hud, this.device) = (hud, device);
        (Box, group) = Build(alpha: 1);
    }

    public Box Box { get; private set; }

    /// <summary>Class whose keys are explained, once the hints have been built again.</summary>
    public HeroClass HeroClass { get; set; }

    /// <summary>Called in every frame.</summary>
    public void Refresh(bool shown) => group.Fade(shown);

    /// <summary>Builds the hints again for another device, language or class, since their width depends on the words.</summary>
    public void Rebuild()
    {
        var (place, alpha) = (Box.Transform.SiblingIndex, group.Alpha);
        Box.Owner.DestroyNow();
        (Box, group) = Build(alpha);
        Box.Reorder(place);
    }

    private (Box, FadeGroup) Build(float alpha)
    {
        var strip = hud.Plate("Hint", PlateKind.Card, 1.8f);
        strip.Colour = MenuParts.FightTint;
        var hides = HeroClasses.Of(HeroClass).Kit.FightsFromHiding;
        (string Key, string Does)[][] rows = device.IsPad
            ? [[("Ⓐ", "dodge"), .. hides ? SmokeOnPad : GuardOnPad], [("R3", "lock on"), ("Start", "pause")]]
            :
            [
                [("Space", "dodge"), .. hides ? SmokeOnKeys : GuardOnKeys],
                [("MMB", "lock on"), ("Tab", "switch"), ("Esc", "pause")],
            ];
        // A single row would be too small to read beside the abilities.
        var widest = 0f;
        for (var row = 0; row < rows.Length; row++)
        {
            var x = 22f;
            foreach (var (key, does) in rows[row])
                x = 20 + strip.Box.KeyHint(
                    key, does, Anchor.Left, x, RowHeight * ((rows.Length - 1) / 2f - row), 34, Letters, onPad: device.IsPad);
            widest = MathF.Max(widest, x);
        }
        strip.Box.Place(Anchor.BottomRight, Anchor.BottomRight, new(-28, 32), new(widest + 2, rows.Length * RowHeight + 12));
        var fade = strip.Add<FadeGroup>();
        fade.Alpha = alpha;
        return (strip.Box, fade);
    }
}
