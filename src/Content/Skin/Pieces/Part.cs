using Content.Skin.Carving;
using SkiaSharp;

namespace Content.Skin.Pieces;

/// <summary>One shape of a small picture, the stuff it is made of and how it stands up.</summary>
public readonly record struct Part(SKPath Shape, Stuff Stuff, Bevel Bevel);
