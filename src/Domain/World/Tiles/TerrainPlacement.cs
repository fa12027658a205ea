namespace Domain.World.Tiles;

/// <summary>A piece on a cell, turned clockwise by quarters.</summary>
public readonly record struct TerrainPlacement(TerrainTemplate Template, int RotationSteps)
{
    /// <summary>The templates that can stand for this piece, the best one first.</summary>
    public IEnumerable<TerrainTemplate> Choices
    {
        get
        {
            for (var snow = Template.Snow; snow >= SnowCover.None; snow--) yield return Template with { Snow = snow };
            foreach (var piece in Substitutes(Template.Piece)) yield return new(piece);
        }
    }

    private static TerrainPiece[] Substitutes(TerrainPiece piece) => piece switch
    {
        TerrainPiece.RockySlopeBlank or TerrainPiece.RockyCliff => [TerrainPiece.SlopeBlank],
        TerrainPiece.RockyCornerCliff => [TerrainPiece.RaisedCornerBlank, TerrainPiece.InvertedCornerBlank],
        _ => [],
    };
}
