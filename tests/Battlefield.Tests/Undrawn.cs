using Engine;

namespace Battlefield.Tests;

/// <summary>A machine without a picture, until it is disposed.</summary>
internal sealed class Undrawn : Platform, IDisposable
{
    private readonly Platform before = Current;

    public Undrawn() => Current = this;

    public override bool HasGraphics => false;

    /// <summary>With what the program wanted to end; null while it hasn't.</summary>
    public int? ExitCode { get; private set; }

    public override void Quit(int exitCode = 0) => ExitCode ??= exitCode;

    public void Dispose() => Current = before;
}
