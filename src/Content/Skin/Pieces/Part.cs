using Content.Skin.Carving;
using SkiaSharp;

namespace Content.Skin.Pieces;

/// <summary>One shape of a small picture, its material, and the profile of its edge.</summary>
public readonly record struct Part(SKPath Shape, PieceMaterial Stuff, Bevel Bevel);
