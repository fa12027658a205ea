using Engine;

namespace Battlefield.Tests;

/// <summary>Stands in for a machine without graphics, until it is disposed.</summary>
internal sealed class Undrawn : Platform, IDisposable
{
    private readonly Platform before = Current;

    public Undrawn() => Current = this;

    public override bool HasGraphics => false;

    /// <summary>The code with which the program wanted to exit; null while it hasn't.</summary>
    public int? ExitCode { get; private set; }

    public override void Quit(int exitCode = 0) => ExitCode ??= exitCode;

    public void Dispose() => Current = before;
}
