using Content.Armies;
using Content.Armies.BakedPoses;
using Content.Armies.Figures;

namespace Content.Tests.Armies;

public sealed class BodySimplifierTests
{
    /// <summary>Where he had few triangles, only the pale rest of his shield was left.</summary>
    [Fact]
    public void A_swordsman_far_away_keeps_the_side_of_his_shield_that_shows_whom_he_fights_for()
    {
        var look = FighterLook.Of(FighterKind.Swordsman);
        foreach (var body in new[] { look.Body, look.OtherBody! })
            foreach (var triangles in body.CoarserTriangles)
            {
                var plan = body.Plan();
                var pieces = BodySimplifier.Gather(plan, triangles);
                var painted = pieces.Single(static piece => piece.IsHeld && piece.Piece.Paint.Livery > 0).Piece;
                Assert.Contains(BodySimplifier.Simplify(plan, pieces, triangles).Pieces, piece => piece.Binding == painted.Binding);
            }
    }
}
