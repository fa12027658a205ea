using System.Runtime.CompilerServices;
using Roguelike.Hud;

namespace Roguelike.Tests.Hud;

/// <summary>Somebody looks on in all these tests.</summary>
internal static class Looker
{
    [ModuleInitializer]
    internal static void LookOn() => RoguelikeHUD.AwaitRuns();
}
