using Varrow.Interface;

namespace Varrow.Tests.Interface;

public sealed class PlainTextTests
{
    [Theory]
    [InlineData("Ida <3", "Ida ‹3")]
    [InlineData("<size=999>W", "‹size=999›W")]
    [InlineData("a\nb\u202ec", "a b c")]
    [InlineData(null, "")]
    public void Players_names_cannot_break_the_layout_of_a_page(string? said, string shown) => Assert.Equal(shown, SafeText.Line(said));
}
