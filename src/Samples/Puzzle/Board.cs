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
    /// Pushes all stones to one side. Those nearest to that side go first, and none merges twice. Returns the moves of the stones,
    /// ordered so that each finds its goal free or holding the stone with which it merges.
    /// </summary>
    public List<Slide> Push(MoveDirection direction)
    {
        List<Slide> slides = [];
        for (var line = 0; line < Size; line++)
        {
            var (free, canMerge) = (0, false);
            for (var place = 0; place < Size; place++)
            {
                var from = At(line, place);
                var number = this[from];
                if (number == 0) continue;
                var merges = canMerge && this[At(line, free - 1)] == number;
                var to = At(line, merges ? free - 1 : free++);
                canMerge = !merges;
                if (to == from) continue;
                (this[from], this[to]) = (0, merges ? 2 * number : number);
                slides.Add(new(from, to, merges));
            }
        }
        return slides;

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
