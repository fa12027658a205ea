using System.Numerics;

namespace Engine.Effects;

/// <summary>Many vectors, each part in a row of its own, so that eight can be worked on in one go.</summary>
internal sealed class Triples(int room)
{
    public readonly float[] X = new float[room], Y = new float[room], Z = new float[room];

    public Vector3 this[int index]
    {
        get => new(X[index], Y[index], Z[index]);
        set => (X[index], Y[index], Z[index]) = (value.X, value.Y, value.Z);
    }
}
