using System.Numerics;

namespace Engine.Effects;

/// <summary>Many vectors with a row for each component, so that eight can be computed at once.</summary>
internal sealed class VectorRows(int room)
{
    public readonly float[] X = new float[room], Y = new float[room], Z = new float[room];

    public Vector3 this[int index]
    {
        get => new(X[index], Y[index], Z[index]);
        set => (X[index], Y[index], Z[index]) = (value.X, value.Y, value.Z);
    }
}
