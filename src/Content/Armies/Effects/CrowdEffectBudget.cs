using System.Numerics;

namespace Content.Armies.Effects;

/// <summary>Keeps a crowd from drowning in its own blows: only so many may show something at the same time and in the same place.</summary>
public sealed class CrowdEffectBudget
{
    private const float Window = .15f, CellSize = 3;
    private const int MostAtOnce = 48, MostInCell = 4;

    private readonly Dictionary<(int, int, int), int> cells = [];
    private double began = double.NegativeInfinity;
    private int accepted;

    /// <summary>Whether one more may be shown there now; it then counts.</summary>
    public bool TryReserve(Vector3 position, double now)
    {
        if (now < began || now - began >= Window)
        {
            cells.Clear();
            (began, accepted) = (now, 0);
        }
        else if (accepted >= MostAtOnce) return false;
        var cell = (Cell(position.X), Cell(position.Y), Cell(position.Z));
        var inCell = cells.GetValueOrDefault(cell);
        if (inCell >= MostInCell) return false;
        cells[cell] = inCell + 1;
        accepted++;
        return true;

        static int Cell(float along) => (int)MathF.Floor(along / CellSize);
    }
}
