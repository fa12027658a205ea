using Samples.Puzzle;

namespace Samples.Tests;

public sealed class BoardTests
{
    [Theory]
    [InlineData("2 2 2 2", MoveDirection.Left, "4 4 0 0")]
    [InlineData("2 2 2 2", MoveDirection.Right, "0 0 4 4")]
    [InlineData("2 2 4 0", MoveDirection.Left, "4 4 0 0")]
    [InlineData("4 0 2 2", MoveDirection.Left, "4 4 0 0")]
    [InlineData("2 2 2 0", MoveDirection.Right, "0 0 2 4")]
    [InlineData("0 4 0 8", MoveDirection.Left, "4 8 0 0")]
    [InlineData("2 4 2 4", MoveDirection.Left, "2 4 2 4")]
    public void Equal_numbers_merge_once_beginning_at_the_wall(string row, MoveDirection direction, string expected)
    {
        var (across, down) = (new Board(), new Board());
        var numbers = row.Split(' ').Select(int.Parse).ToArray();
        for (var i = 0; i < Board.Size; i++) across[new(1, i)] = down[new(i, 2)] = numbers[i];
        var steps = across.Push(direction).Count();
        _ = down.Push(direction == MoveDirection.Left ? MoveDirection.Up : MoveDirection.Down).Count();
        Assert.Equal(expected, string.Join(' ', Enumerable.Range(0, Board.Size).Select(i => across[new(1, i)])));
        Assert.Equal(expected, string.Join(' ', Enumerable.Range(0, Board.Size).Select(i => down[new(i, 2)])));
        Assert.Equal(row != expected, steps > 0);
    }

    [Theory]
    [InlineData(2, true)]
    [InlineData(64, false)]
    public void A_full_board_can_go_on_while_two_neighbours_are_equal(int corner, bool canMove)
    {
        Board board = new();
        foreach (var cell in Board.Cells) board[cell] = (cell.Row + cell.Column) % 2 == 0 ? 4 : 2;
        board[new(3, 3)] = corner;
        Assert.Equal(canMove, board.CanMove);
    }
}
