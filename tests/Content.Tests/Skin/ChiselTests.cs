using Content.InterfaceArt.Carving;
using Content.InterfaceArt.Lettering;

namespace Content.Tests.Skin;

public sealed class ChiselTests
{
    /// <summary>
    /// Windows describes curves with two control points where other systems have one. If this fails, letters look different there.
    /// </summary>
    [Fact]
    public void Carved_letters_look_the_same_however_a_font_describes_its_curves()
    {
        var usual = Chisel.Open(Shapes.Traced("M 0 0 L 0 -.72 Q .48 -.72 .48 -.36 Q .48 0 0 0 Z"), .1f, .02f).TightBounds;
        var windows = Chisel.Open(Shapes.Traced("M 0 0 L 0 -.72 C .32 -.72 .48 -.6 .48 -.36 C .48 -.12 .32 0 0 0 Z"), .1f, .02f).TightBounds;
        Assert.Equal(.48f, usual.Right, .001f);
        Assert.Equal((usual.Right, usual.Top, usual.Bottom), (windows.Right, windows.Top, windows.Bottom));
    }
}
