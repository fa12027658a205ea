using Application;
using Battlefield.Campaign;
using Battlefield.Land.Maps;
using Battlefield.Network;
using Battlefield.Scenes;
using Harness.Battlefield;
using Harness.Gallery;
using Harness.Match;
using Roguelike.Scenes;
using Samples.Puzzle;

namespace Orvane;

/// <summary>Chooses the scene that the program opens by its arguments: the roguelike, after "varrow" a battle, or the "puzzle".</summary>
internal static class StartScene
{
    /// <summary>Returns the scene, or a message for the player if there is none to open.</summary>
    public static (string? Scene, string? Answer) Of(string[] arguments)
    {
        if (MatchHarnessLaunch.IsAsked) return MatchHarnessLaunch.Open();
        if (GalleryScene.OptionsError is { } refusal) return (null, refusal);
        var words = arguments.Where(static word => !word.StartsWith('-')).ToArray();
        if (words is ["puzzle", ..]) return (PuzzleScene.Name, null);
        if (arguments is [var name, ..] && name != "varrow" && !name.StartsWith('-'))
            return (null, $"There is nothing called \"{name}\" to play. Try varrow, puzzle, service or harness.");
        if (LandTour.Begin() is { } tour) return (tour, null);
        if (words is not ["varrow", ..]) return (GalleryScene.IsAsked ? GalleryScene.Name : ValleyScene.Name, null);
        try
        {
            LaunchOptions told = new(arguments);
            ChallengeDiscovery.UsualPort = (ushort)told.Port("-discoveryPort", ChallengeDiscovery.UsualPort);
            MatchLobby.HostPort = (ushort)told.Port("-port", MatchLobby.HostPort);
            ChallengeDiscovery.Broker = told.Next("-brokerAddress")?.Trim() ?? "";
            if (told.Has("-brokerAddress") && ChallengeDiscovery.Broker is "" or ['-', ..])
                return (null, "-brokerAddress requires a host name or IP address.");
            // Only the words right after "varrow" name a battle, since later ones belong to options.
            if (told.Next("varrow") is not { } wanted || wanted.StartsWith('-')) return (CampaignScenes.MainMenu, null);
            if (BattleMap.IsFile(wanted) && BattleScenes.Add(wanted) is { } lack) return (null, lack);
            var allWords = string.Concat(
                arguments.SkipWhile(static word => word != "varrow").Skip(1).TakeWhile(static word => !word.StartsWith('-')));
            if ((BattleScenes.Match(wanted) ?? BattleScenes.Match(allWords)) is not { } battle)
                return (null, $"There is no battle called \"{wanted}\". Choose from {string.Join(", ", BattleScenes.Names)}.");
            if (BattleScenes.Arenas.Contains(battle)) MatchRole.Take(told);
            BattleScenes.Prepare(battle);   // runs in the background while the window opens
            return (battle, null);
        }
        catch (ArgumentException fault)
        {
            return (null, fault.Message);
        }
    }
}
