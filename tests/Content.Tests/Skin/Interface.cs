using Content.InterfaceArt;

namespace Content.Tests.Skin;

/// <summary>The interface's pictures and letters, made once for all tests.</summary>
internal static class Interface
{
    public static readonly StoneBronze Skin = new();
}
