using Battlefield.Campaign;
using Battlefield.Casting;
using Battlefield.Land.Maps;
using Battlefield.Net;
using Harness.Battlefield;
using Harness.Gallery;
using Harness.Match;
using Roguelike.Casting;
using Samples.Puzzle;

namespace Orvane;

/// <summary>Which scene the program opens, by its arguments: the roguelike, after "varrow" a battle, or the "puzzle".</summary>
internal static class Opening
{
    /// <summary>The scene; or what the player should read instead of one.</summary>
    public static (string? Scene, string? Answer) Of(string[] arguments)
    {
        if (MatchHarnessLaunch.IsAsked) return MatchHarnessLaunch.Open();
        if (GalleryScene.Refusal is { } refusal) return (null, refusal);
        var words = arguments.Where(static word => !word.StartsWith('-')).ToArray();
        if (words is ["puzzle", ..]) return (PuzzleScene.Name, null);
        if (arguments is [var name, ..] && name != "varrow" && !name.StartsWith('-'))
            return (null, $"There is nothing called \"{name}\" to play. Known are varrow, puzzle, service, harness");
        if (words is not ["varrow", .. var rest])
            return (LandTour.Begin() ?? (GalleryScene.IsAsked ? GalleryScene.Name : ValleyScene.Name), null);
        if (rest is []) return (CampaignScenes.MainMenu, null);
        if (BattleMap.IsFile(rest[0]) && BattleScenes.Add(rest[0]) is { } lack) return (null, lack);
        if (BattleScenes.Match(rest[0]) is not { } battle)
            return (null, $"There is no battle \"{rest[0]}\". Known are {string.Join(", ", BattleScenes.Names)}");
        if (BattleScenes.Arenas.Contains(battle) && MatchRole.Take(arguments) is { } fault) return (null, fault);
        BattleScenes.Prepare(battle);   // while the window opens
        return (battle, null);
    }
}
