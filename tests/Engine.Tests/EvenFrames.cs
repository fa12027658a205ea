using System.Runtime.CompilerServices;

namespace Engine.Tests;

/// <summary>
/// Makes every frame as long as a step of physics. No test leaves part of a step to the next one, so they can run in any order.
/// </summary>
internal static class EvenFrames
{
    [ModuleInitializer]
    public static void Begin() => Clock.FixedFrameSeconds = Clock.FixedDelta;
}
