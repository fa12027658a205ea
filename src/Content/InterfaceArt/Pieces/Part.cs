using Content.InterfaceArt.Carving;
using SkiaSharp;

namespace Content.InterfaceArt.Pieces;

/// <summary>One shape of a small picture, its material, and the profile of its edge.</summary>
public readonly record struct Part(SKPath Shape, PieceMaterial Material, Bevel Bevel);
