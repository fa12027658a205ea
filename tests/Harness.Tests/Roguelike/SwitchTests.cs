using Engine.Graphics;
using Harness.Roguelike;
using Roguelike.Developer;

namespace Harness.Tests.Roguelike;

public sealed class SwitchTests
{
    [Theory]
    [InlineData("WAVES=3 SEED=7 META=mid TUNE=kinTank=0;swingTokens=3", null)]
    [InlineData("ENVSHOTS=1 LOOKUP=-5", null)]
    [InlineData("BOSSFIGHT=seska,120,duel BOONS=kortali", null)]
    [InlineData("MODE=host KILL=client@5,host@5.5 COOPAGAIN=home", null)]
    [InlineData("PVP=host PVPLOADOUT=none", null)]
    [InlineData("MODE=host KILL=client@5,oops", "\"oops\" is no host@SECONDS")]
    [InlineData("KILL=client@5", "KILL does nothing here: it belongs to MODE")]
    [InlineData("WAWES=3", "There is no setting WAWES. Nearest: WAVES")]
    [InlineData("WAVES=abc", "WAVES=abc: this is no whole number.")]
    [InlineData("TIMESCALE=NaN", "TIMESCALE=NaN: this is no number.")]
    [InlineData("MAP=nowhere", "there is no value \"nowhere\"")]
    [InlineData("META=foo", "META=foo: this is no village.")]
    [InlineData("OUT=/dev/null/pictures", "this folder can't be made")]
    [InlineData("TUNE=kinTnk=0", "Nearest: kinTank")]
    [InlineData("MODE=host STRESS=20 TUNE=kinTank=0", null)]
    [InlineData("STRESS=5 STRESSCUT=draw+shadow", null)]
    [InlineData("STRESS=5 AUDIT=9", "are two runs")]
    [InlineData("MODE=host TRIAL=seska", "are two runs")]
    [InlineData("WAVES=3 ENVSHOTS=1", "WAVES does nothing here")]
    public void Unsupported_harness_switches_are_refused_with_one_line(string switches, string? refusal)
    {
        var variables = switches.Split(' ').Select(static pair => pair.Split('=', 2))
            .Select(static pair => KeyValuePair.Create($"ROGUELIKE_HARNESS_{pair[0]}", pair[1]));
        var said = Switches.FindError([.. variables, KeyValuePair.Create("ROGUELIKE_HARNESS", "1"), KeyValuePair.Create("PATH", "/bin")]);
        if (refusal is null) Assert.Null(said);
        else Assert.Contains(refusal, said!);
        Assert.DoesNotContain('\n', said ?? "");
    }

    /// <summary>A device may get the knobs of another version, and must play all the same.</summary>
    [Fact]
    public void Knobs_that_the_game_does_not_understand_change_nothing()
    {
        string[] given = ["hdr=off", "fps=soon", "shadows=on", "cascades=0", "hitch=on"];
        var pairs = Array.ConvertAll(given, static knob => knob.Split('='));
        var quality = RenderSettings.Quality;
        foreach (var pair in pairs) PerfKnobs.Set(pair[0], pair[1]);
        Assert.Equal(string.Join(' ', given.Select(static knob => $"{knob}:0")), RenderCuts.Apply());
        Assert.Equal(quality, RenderSettings.Quality);
        foreach (var pair in pairs) PerfKnobs.Set(pair[0], null);
    }

    [Fact]
    public void Harness_runs_that_need_graphics_are_refused_without_them() =>
        Assert.Contains("-undrawn", Switches.FindError([new("ROGUELIKE_HARNESS", "1"), new("ROGUELIKE_HARNESS_HOMETOUR", "1")], drawn: false)!);
}
