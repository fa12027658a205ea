using Engine;

namespace Orvane.Tests;

public sealed class StartTests
{
    [Theory]
    [InlineData("", "RoguelikeValley")]
    [InlineData("varrow", "MainMenu")]
    [InlineData("varrow shatoy", "Shatoy")]
    [InlineData("puzzle", "Puzzle")]
    public void Each_game_opens_its_first_scene(string arguments, string scene)
    {
        var (found, answer) = StartScene.Of(Split(arguments));
        Assert.Null(answer);
        StartupSteps.Open(found!);
        for (var frame = 0; frame < 10; frame++) Game.Step();
        Assert.Equal(scene, Game.Scene.Name);
    }

    [Theory]
    [InlineData("varow", "There is nothing called \"varow\" to play.")]
    [InlineData("varrow Shatoi", "There is no battle called \"Shatoi\".")]
    public void A_mistyped_name_is_answered_with_those_that_exist(string arguments, string answer)
    {
        var (found, said) = StartScene.Of(Split(arguments));
        Assert.Null(found);
        Assert.StartsWith(answer, said);
    }

    private static string[] Split(string arguments) => arguments.Split(' ', StringSplitOptions.RemoveEmptyEntries);
}
