using System.Text.Json;
using Harness.Match;

namespace Harness.Tests.Match;

public sealed class MatchHarnessConfigTests
{
    [Theory]
    [InlineData("{}", true, "Batch runs require a named scene.")]
    [InlineData("{}", false, "At least one termination guard is required unless unbounded mode is explicit.")]
    [InlineData("""{"sceneName":" ","maxSimSeconds":9}""", true, "Batch runs require a named scene.")]
    [InlineData("""{"sceneName":"Shatoy","allowUnbounded":true}""", true, "")]
    [InlineData("""{"sceneName":"Shatoy","maxSimSeconds":600}""", true, "")]
    [InlineData("""{"timeScale":0,"maxSimSeconds":600}""", false, "Time scale must be finite and positive.")]
    [InlineData("""{"timeScale":"Infinity","maxSimSeconds":600}""", false, "Time scale must be finite and positive.")]
    [InlineData("""{"timeScale":1e300,"maxSimSeconds":600}""", false, "Time scale must lie between 0.01 and 100.")]
    [InlineData("""{"fixedDeltaTimeOverride":1e-9,"maxSimSeconds":600}""", false, "A step of physics must last between 0.001 and 1 s.")]
    [InlineData("""{"maxShots":-1,"maxSimSeconds":600}""", false, "Harness numeric options must be finite and non-negative.")]
    [InlineData("""{"metaMultiplier":-2,"maxSimSeconds":600}""", false, "Harness numeric options must be finite and non-negative.")]
    public void An_unplayable_configuration_is_refused_with_a_reason(string text, bool isFile, string fault) =>
        Assert.Equal(fault, MatchHarnessConfigPolicy.Validate(HarnessJson.FromConfigJson(text, null), isFile).Message);

    [Theory]
    [InlineData("SMART", HarnessBotKind.Smart)]
    [InlineData("commander", HarnessBotKind.Commander)]
    [InlineData("newcomer", HarnessBotKind.Newcomer)]
    [InlineData("clever", HarnessBotKind.Idle)]
    [InlineData("1", HarnessBotKind.Idle)]
    [InlineData("", HarnessBotKind.Idle)]
    public void An_unknown_bot_policy_means_an_idle_bot(string name, HarnessBotKind bot) =>
        Assert.Equal(bot, new MatchHarnessConfig { BotPolicy = name }.Bot);

    [Fact]
    public void Settings_missing_from_a_configuration_file_keep_their_defaults()
    {
        var config = HarnessJson.FromConfigJson(
            """{"sceneName":" Shatoy ","captureInterval":5,"shootOn":["EnemyDied"],"sourceStamp":"forged","unknown":3}""", "abc");
        Assert.Equal(("Shatoy", 5, 3, 1, "abc"), (
            config.SceneName, config.CaptureIntervalSeconds, config.TimeScale, config.Seed, config.SourceStamp));
        Assert.Equal(["EnemyDied"], config.ShootOn);
    }

    [Theory]
    [InlineData("null", typeof(FormatException))]
    [InlineData("{", typeof(JsonException))]
    [InlineData("""{"seed":"seven"}""", typeof(JsonException))]
    public void Reading_an_invalid_configuration_throws(string text, Type error) =>
        Assert.Throws(error, () => HarnessJson.FromConfigJson(text, null));
}
