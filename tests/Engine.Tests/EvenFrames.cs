using System.Runtime.CompilerServices;

namespace Engine.Tests;

/// <summary>No test leaves part of a step of physics to the next one, in whatever order they run.</summary>
internal static class EvenFrames
{
    [ModuleInitializer]
    public static void Begin() => Clock.FixedFrame = Clock.FixedDelta;
}
