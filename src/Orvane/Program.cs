using System.Runtime;
using Content.InterfaceArt.Pieces;
using Engine;
using Engine.Desktop;
using Harness.Accounts;
using Harness.Duels;
using Harness.Match;
using Harness.Roguelike;
using Orvane;

const int misused = 64;

if (args is ["help" or "-h" or "-help" or "--help", ..])
{
    Console.WriteLine(
        "Starts a hero's run. Add \"varrow\" for the strategy game or \"puzzle\" for a board game. README.md describes all other ways to start it.");
    return 0;
}
if (args is ["service", ..]) return ServiceCommand.Run(args[1..]);
if (args is ["duels", ..]) return DuelsCommand.Run(args[1..]);
if (MatchProcess.IsAsked(args)) return MatchProcess.Run(args);
if (args is ["balance"])
{
    BalanceTrials.Write(Console.Out);
    return 0;
}
if (args is ["harness", ..])
{
    Console.Write(HarnessHelp.Text());
    return 0;
}
// .NET notes which methods it has to compile, and compiles them ahead on another thread at later starts.
ProfileOptimization.SetProfileRoot(Platform.Current.CacheFolder);
ProfileOptimization.StartProfile(args.Contains("varrow") ? "varrow" : "orvane");
RoguelikeHarnessBootstrap.TakeKnobs();
// tools/harness refuses what the game itself ignores, so that nobody waits for a run that does something else.
if (args.Contains("-strict") && RoguelikeHarnessBootstrap.FindError() is { } refusal)
{
    Console.Error.WriteLine(refusal);
    return misused;
}
var (scene, answer) = StartScene.Of(args);
if (scene is null)
{
    Console.WriteLine(answer);
    return 2;
}
ShutdownSignals.Listen();
StartupSteps.Open(scene);

if (!Platform.Current.HasGraphics) return HeadlessLoop.Run();

var icon = AllCores.Begin(static () => DiskCache.Get(RoundPieces.Badge));   // made in the background while the window opens
using var window = DesktopWindow.Open("Orvane", 1280, 720);
window.SetIcon(icon.Value.Width, icon.Value.Height, icon.Value.Pixels);
using SoundDevice sound = new(window);
using DeviceInput input = new(window);
return window.Run();
