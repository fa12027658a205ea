namespace Content.Armies.BakedPoses;

/// <summary>One act of a body: the rows of the pose texture that hold it.</summary>
/// <param name="First">Index of the first row. The given number of rows follows from there.</param>
/// <param name="Seconds">Seconds that it lasts at its own pace.</param>
/// <param name="Speed">Metres a second over the ground, for gaits.</param>
public readonly record struct BakedAnimation(int First, int Rows, float Seconds, bool Loops, float Speed = 0)
{
    /// <summary>Returns the rows on either side of a moment from 0 to 1, and how far the moment lies between them.</summary>
    public (int Row, int Next, float Share) At(float share)
    {
        if (Loops)
        {
            var place = (share - MathF.Floor(share)) * Rows;
            var row = Math.Min((int)place, Rows - 1);
            return (First + row, First + (row + 1) % Rows, place - row);
        }
        else
        {
            var place = Math.Clamp(share, 0, 1) * (Rows - 1);
            var row = Math.Min((int)place, Rows - 2);
            return (First + row, First + row + 1, place - row);
        }
    }
}
