using Varrow.Interface;

namespace Varrow.Tests.Interface;

public sealed class PlainTextTests
{
    [Theory]
    [InlineData("Ida <3", "Ida ‹3")]
    [InlineData("<size=999>W", "‹size=999›W")]
    [InlineData("a\nb\u202ec", "a b c")]
    [InlineData(null, "")]
    public void Nobodys_name_bends_the_page_on_which_it_stands(string? said, string shown) => Assert.Equal(shown, SafeText.Line(said));
}
