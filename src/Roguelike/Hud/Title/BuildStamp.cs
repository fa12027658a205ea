using System.Reflection;

namespace Roguelike.Hud;

/// <summary>The version of this build, as the title shows it.</summary>
public static class BuildStamp
{
    public static string Label { get; } =
        Assembly.GetEntryAssembly()?.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?
            .InformationalVersion is { Length: > 0 } version
            ? $"v {version}"
            : "dev";
}
