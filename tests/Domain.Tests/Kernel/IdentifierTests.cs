using SharedKernel.Identifiers;

namespace Domain.Tests.Kernel;

public class IdentifierTests
{
    [Theory]
    [InlineData("team.1", true)]
    [InlineData("two words", true)]
    [InlineData(null, false)]
    [InlineData("", false)]
    [InlineData("   ", false)]
    [InlineData(" team.1", false)]
    [InlineData("team.1\n", false)]
    [InlineData("team.1\u00a0", false)]
    public void Text_identifiers_hold_their_text_or_refuse_it(string? text, bool valid)
    {
        Assert.Equal(valid, CatalogId.TryParse(text, out var key));
        Assert.Equal(valid, PlayerId.TryParse(text, out var player));
        Assert.Equal(!valid, key.IsEmpty);
        Assert.Equal(valid ? text : "", key.Value);
        Assert.Equal(valid ? text : "", player.ToString());
    }

    [Fact]
    public void A_bad_text_is_reported_under_the_name_of_the_identifier()
    {
        const string Rule = " cannot be empty, whitespace, or padded with whitespace.";
        Assert.Equal("value" + Rule, Assert.Throws<FormatException>(() => CatalogId.Parse(" team.1")).Message);
        Assert.Equal("PlayerId" + Rule, Assert.Throws<FormatException>(() => PlayerId.Parse("")).Message);
        Assert.Equal("SceneEntityId" + Rule, Assert.Throws<FormatException>(() => SceneEntityId.Parse(null)).Message);
        Assert.Equal("CorrelationId" + Rule, Assert.Throws<FormatException>(() => CorrelationId.Parse("\t")).Message);
        Assert.Equal("MatchSessionId" + Rule, Assert.Throws<FormatException>(() => MatchSessionId.Parse("a ")).Message);
    }

    [Fact]
    public void Keys_are_compared_letter_by_letter()
    {
        var sorted = new[] { "a", "B", "0" }.Select(CatalogId.Parse).Append(default).Order();

        Assert.Equal(["", "0", "B", "a"], sorted.Select(key => key.Value));
        Assert.NotEqual(CatalogId.Parse("key"), CatalogId.Parse("Key"));
        Assert.Equal(CatalogId.Parse("key"), CatalogId.Parse("key"));
    }

    [Fact]
    public void Every_request_and_every_match_gets_a_name_of_its_own()
    {
        Assert.NotEqual(CorrelationId.New(), CorrelationId.New());
        Assert.Matches("^[0-9a-f]{32}$", CorrelationId.New().ToString());
        Assert.Matches("^[0-9a-f]{32}$", MatchSessionId.New().ToString());
    }

    [Theory]
    [InlineData("1", 1ul)]
    [InlineData("007", 7ul)]
    [InlineData("18446744073709551615", ulong.MaxValue)]
    [InlineData("18446744073709551616", 0ul)]
    [InlineData("0", 0ul)]
    [InlineData("+1", 0ul)]
    [InlineData("-1", 0ul)]
    [InlineData(" 1", 0ul)]
    [InlineData("1 ", 0ul)]
    [InlineData("1\0", 0ul)]
    [InlineData("1,000", 0ul)]
    [InlineData("٣", 0ul)]
    [InlineData("", 0ul)]
    [InlineData(null, 0ul)]
    public void Runtime_numbers_are_read_from_plain_digits_only(string? text, ulong expected)
    {
        Assert.Equal(expected > 0, RuntimeEntityId.TryParse(text, out var id));
        Assert.Equal(expected, id.Value);
        if (expected == 0) Assert.Throws<FormatException>(() => RuntimeEntityId.Parse(text));
    }

    [Fact]
    public void Runtime_numbers_start_at_one()
    {
        Assert.StartsWith(
            "Runtime entity IDs start at one.", Assert.Throws<ArgumentOutOfRangeException>(() => new RuntimeEntityId(0)).Message);
        Assert.Equal("0", default(RuntimeEntityId).ToString());
    }
}
