using System.Runtime.CompilerServices;
using Roguelike.Hud;

namespace Roguelike.Tests.Hud;

/// <summary>Makes every run in these tests show its interface, as if a player were looking on.</summary>
internal static class HudRegistration
{
    [ModuleInitializer]
    internal static void LookOn() => RoguelikeHUD.AttachToRuns();
}
