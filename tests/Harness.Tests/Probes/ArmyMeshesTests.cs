using Engine.Graphics;
using Harness.Probes;

namespace Harness.Tests.Probes;

public sealed class ArmyMeshesTests
{
    private static readonly Dictionary<string, Mesh?> Meshes = new()
    {
        ["archer"] = new("archer"), ["builder"] = new("builder"), ["posed"] = new("posed"), ["other"] = new("other"), ["-"] = null,
    };

    [Theory]
    [InlineData("", "-")]
    [InlineData("builder:posed", "-")]
    [InlineData("builder:other archer:posed archer:other", "posed")]
    [InlineData("archer:- archer:posed", "-")]
    public void The_first_pair_of_a_mesh_determines_its_replacement(string pairs, string expected)
    {
        ArmyMeshes table = new([.. pairs.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static pair => pair.Split(':'))
            .Select(static pair => new ArmyMeshes.Pair(Meshes[pair[0]]!, Meshes[pair[1]]))]);
        Assert.Equal(expected != "-", table.TryFind(Meshes["archer"]!, out var found));
        Assert.Same(Meshes[expected], found);
    }
}
