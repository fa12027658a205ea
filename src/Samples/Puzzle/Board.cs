namespace Samples.Puzzle;

/// <summary>The numbers on the board, and the rules by which they move. An empty cell is 0.</summary>
public sealed class Board
{
    public const int Size = 4;

    /// <summary>The number that wins the game.</summary>
    public const int Goal = 2048;

    private readonly int[,] numbers = new int[Size, Size];

    public static IEnumerable<Cell> Cells
    {
        get
        {
            for (var row = 0; row < Size; row++)
                for (var column = 0; column < Size; column++) yield return new(row, column);
        }
    }

    public IEnumerable<Cell> Empty => Cells.Where(cell => this[cell] == 0);

    public bool HasGoal => Cells.Any(cell => this[cell] >= Goal);

    /// <summary>Whether any push would still change the board.</summary>
    public bool CanMove => Cells.Any(cell => this[cell] == 0
        || cell.Row + 1 < Size && this[cell] == numbers[cell.Row + 1, cell.Column]
        || cell.Column + 1 < Size && this[cell] == numbers[cell.Row, cell.Column + 1]);

    public int this[Cell cell]
    {
        get => numbers[cell.Row, cell.Column];
        set => numbers[cell.Row, cell.Column] = value;
    }

    /// <summary>
    /// Pushes all stones to one side, cell by cell, and merges none twice. Each element holds the moves that happen at once: one in every
    /// line, the first possible from that side. The board changes just before an element is returned.
    /// </summary>
    public IEnumerable<IReadOnlyList<Slide>> Push(MoveDirection direction)
    {
        HashSet<Cell> merged = [];
        while (true)
        {
            Slide[] slides = [.. Enumerable.Range(0, Size).Select(FirstMove).OfType<Slide>()];
            if (slides.Length == 0) yield break;
            foreach (var (from, to, merges) in slides)
            {
                (this[from], this[to]) = (0, this[to] + this[from]);
                if (merges) merged.Add(to);
            }
            yield return slides;
        }

        Slide? FirstMove(int line)
        {
            for (var place = 1; place < Size; place++)
            {
                var (from, to) = (At(line, place), At(line, place - 1));
                if (this[from] == 0) continue;
                if (this[to] == 0) return new(from, to, Merges: false);
                if (this[to] == this[from] && !merged.Contains(to) && !merged.Contains(from)) return new(from, to, Merges: true);
            }
            return null;
        }

        // Places count from the side to which the stones are pushed.
        Cell At(int line, int place) => direction switch
        {
            MoveDirection.Left => new(line, place),
            MoveDirection.Right => new(line, Size - 1 - place),
            MoveDirection.Up => new(place, line),
            _ => new(Size - 1 - place, line),
        };
    }
}
