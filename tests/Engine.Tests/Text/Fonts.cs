using Engine.Text;

namespace Engine.Tests.Text;

/// <summary>Font in which every test can set texts.</summary>
internal static class Fonts
{
    public static readonly Font Plain = Make("Plain", "ABCDEFGHIJKLMNOPQRSTUVWXYZ abcdefghijklmnopqrstuvwxyz0123456789.,?…");

    public static Font Make(string name, string letters) =>
        new(Path.Combine(AppContext.BaseDirectory, "Fonts", "OpenSans-Regular.ttf"), new(name, letters) { TexelsPerEm = 32, Spread = 4 });
}
