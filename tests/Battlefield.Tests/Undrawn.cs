using Engine;

namespace Battlefield.Tests;

/// <summary>A machine without a picture, until it is disposed.</summary>
internal sealed class Undrawn : Platform, IDisposable
{
    private readonly Platform before = Current;

    public Undrawn() => Current = this;

    public override bool HasGraphics => false;

    public void Dispose() => Current = before;
}
