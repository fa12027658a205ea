namespace Content.Places;

/// <summary>How much of a place is drawn; the cheapest level must hold on software rendering.</summary>
/// <param name="Fine">Soft shadows, softened edges, and the last turn of every shape.</param>
/// <param name="Blades">Blades of grass to the square metre in full meadow.</param>
/// <param name="Near">Within how many metres every blade is drawn; beyond, ever fewer.</param>
/// <param name="Leaves">The share of leaves on a tree, and of small plants in the meadow.</param>
/// <param name="FarColumns">How finely each twelfth of the far land is cut.</param>
public sealed record Detail(string Name, bool Fine, float Blades, float Near, float Leaves, int FarColumns)
{
    public static readonly Detail Best = new("best", true, 100, 4.3f, 1, 15);
    public static readonly Detail Cheapest = new("cheapest", false, 26, 3.6f, .4f, 8);
}
