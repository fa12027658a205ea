namespace Domain.World.Tiles;

/// <summary>A piece as an artist makes it: with or without snow.</summary>
public readonly record struct TerrainTemplate(TerrainPiece Piece, SnowCover Snow = SnowCover.None);
