using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Engine.Desktop.Tests;

/// <summary>Takes colours for equal if they are so near to each other that players couldn't tell them apart.</summary>
internal sealed class Near(float distance) : IEqualityComparer<Vector3>
{
    public bool Equals(Vector3 a, Vector3 b) => Vector3.Distance(a, b) <= distance;

    public int GetHashCode([DisallowNull] Vector3 colour) => 0;
}
