using System.Numerics;
using Content.Places;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Land;

/// <summary>Something that has left its mark on the floor: a stone's contact shadow, a tree's fallen leaves, a fire's soot.</summary>
public readonly record struct Mark(float X, float Z, float Reach, float Dark, Vector3[]? Litter = null);

/// <summary>The arena's floor as one painted picture; its alpha says where blades grow and where grit lies.</summary>
public sealed class FloorPaint(Ground ground, Theme theme)
{
    public const int Size = 2048;
    private const float PerMetre = Size / (2 * Ground.PaintedHalf);
    private readonly Vector3[] colours = new Vector3[Size * Size];
    private readonly float[] worn = new float[Size * Size];

    public uint[] Paint(IEnumerable<Mark> marks)
    {
        Parallel.For(0, Size, row =>
        {
            for (int column = 0; column < Size; column++)
            {
                (float x, float z) = (Place(column), Place(row));
                if (x * x + z * z < Ground.FloorRadius * Ground.FloorRadius)
                    (colours[row * Size + column], worn[row * Size + column]) = ground.Surface(x, z);
            }
        });
        foreach (Mark mark in marks)
            Leave(mark);
        uint[] picture = new uint[Size * Size];
        // Low sun rakes over ruts and path edges: what dips towards it is lit, what dips away is dark.
        int towards = (int)Round(theme.Sun.Way.X * 4) + Size * (int)Round(theme.Sun.Way.Z * 4);
        Parallel.For(0, Size, row =>
        {
            for (int at = row * Size; at < (row + 1) * Size; at++)
            {
                float relief = worn[at] - worn[Math.Clamp(at + towards, 0, worn.Length - 1)];
                picture[at] = Pack(colours[at] * (1 - .5f * relief), 1 - worn[at]);
            }
        });
        return picture;
    }

    private void Leave(Mark mark)
    {
        Dice dice = new((int)(mark.X * 97 + mark.Z * 31));
        int reach = (int)(mark.Reach * PerMetre), middle = Texel(mark.Z) * Size + Texel(mark.X);
        for (int y = -reach; y <= reach; y++)
            for (int x = -reach; x <= reach; x++)
            {
                float off = Sqrt(x * x + y * y) / reach;
                if (off < 1)
                    Touch(middle + y * Size + x, colour => colour * (1 - mark.Dark * (1 - off * off)));
            }
        if (mark.Litter is { } litter)
            for (int leaf = 0; leaf < mark.Reach * mark.Reach * 55; leaf++)
            {
                float far = Sqrt(dice.Next()) * dice.Next() * 1.6f * reach, turn = dice.Next() * Tau;
                Vector3 colour = dice.Pick<Vector3>(litter) * dice.Between(.7f, 1);
                int spot = middle + (int)(far * Sin(turn)) * Size + (int)(far * Cos(turn)), long_ = dice.Below(2) == 0 ? 1 : Size;
                Touch(spot, _ => colour);
                Touch(spot + long_, _ => colour * .92f);
                Touch(spot + 1 + Size, under => under * .7f);
            }
    }

    private void Touch(int texel, Func<Vector3, Vector3> change)
    {
        if ((uint)texel < colours.Length)
            colours[texel] = change(colours[texel]);
    }

    private static float Place(int texel) => (texel + .5f) / PerMetre - Ground.PaintedHalf;
    private static int Texel(float place) => (int)((place + Ground.PaintedHalf) * PerMetre);

    private static uint Pack(Vector3 colour, float alpha)
    {
        colour = Vector3.Clamp(colour, Vector3.Zero, Vector3.One) * 255;
        return (uint)colour.X | (uint)colour.Y << 8 | (uint)colour.Z << 16 | (uint)(alpha * 255) << 24;
    }
}
