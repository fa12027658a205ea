using Engine.Canvas;
using Engine.Text;

namespace Varrow.Interface;

/// <summary>Makes sure that every label can show Cyrillic letters, whatever its font.</summary>
public static class LocalizationFonts
{
    public static void Ensure(Label? label)
    {
        if (label == null) return;
        var fallback = StoneBronzeUiTheme.Skin.Regular;
        if (!Font.CommonFallbacks.Contains(fallback)) Font.CommonFallbacks.Add(fallback);
        if (label.Style.Font is null) label.Style = label.Style with { Font = fallback };
    }
}
