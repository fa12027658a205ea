using Engine.Text;

namespace Content.Effects;

/// <summary>The heavy letters of numbers and calls that appear in the world.</summary>
public static class PopupFont
{
    private const string Letters =
        "0123456789+-!?.,:%x ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz'’—" +
        "АБВГДЕЁЖЗИЙКЛМНОПРСТУФХЦЧШЩЪЫЬЭЮЯабвгдеёжзийклмнопрстуфхцчшщъыьэюяӀӏ";

    private static readonly Lazy<Font> Shared = new(static () =>
        new(Path.Combine(AppContext.BaseDirectory, "Fonts", "OpenSans-ExtraBold.ttf"), new("Popup", Letters) { TexelsPerEm = 56 }));

    /// <summary>The font, which is drawn when it is first used.</summary>
    public static Font Font => Shared.Value;
}
