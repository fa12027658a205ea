using System.Numerics;

namespace Content.Armies.Effects;

/// <summary>
/// Limits how many blows show their effects at the same time and in the same place, since hundreds of them would hide the fight.
/// </summary>
public sealed class CrowdEffectBudget
{
    /// <summary>Seconds after which counting begins anew.</summary>
    private const float Window = .15f;

    /// <summary>Metres along each side of the cells into which places are sorted.</summary>
    private const float CellSize = 3;

    /// <summary>Most effects in such a time: in the whole battle, and in each cell.</summary>
    private const int MostAtOnce = 48, MostInCell = 4;

    private readonly Dictionary<(int, int, int), int> cells = [];
    private double began = double.NegativeInfinity;
    private int accepted;

    /// <summary>Returns whether one more effect may be shown there now, and counts it if so.</summary>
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
