using Application.Accounts;
using SharedKernel.Identifiers;

namespace Application.Tests.Accounts;

public class AccountValueTests
{
    private static readonly PlayerId Aslan = PlayerId.Parse("aslan");

    [Fact]
    public void Printed_sessions_and_commands_contain_no_secrets()
    {
        var session = new AccountSession(Aslan, " a@b ", "access-secret", "refresh-secret");
        Assert.DoesNotContain("secret", $"{session} {new SignInAccountCommand("a@b", "secret")}");
        Assert.Equal("a@b", session.Email);
    }

    [Fact]
    public void Sessions_with_different_tokens_differ()
    {
        var (old, renewed) = (new AccountSession(Aslan, "a@b", "1", "r"), new AccountSession(Aslan, "a@b", "2", "r"));
        Assert.NotEqual(old, renewed);
        Assert.Equal(old.GetHashCode(), renewed.GetHashCode());
        Assert.Throws<ArgumentException>("subject", () => new AccountSession(default, "a@b", "1", "r"));
        Assert.Throws<ArgumentException>("refreshToken", () => new AccountSession(Aslan, "a@b", "1", "  "));
    }

    [Fact]
    public void An_answer_without_words_gets_some() =>
        Assert.Equal("Request failed; check your connection and try again.", AccountAuthenticationResult.Failed("  ").Message);
}
