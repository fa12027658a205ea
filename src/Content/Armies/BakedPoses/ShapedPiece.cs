using Content.Bodies;
using Content.Shaping;

namespace Content.Armies.BakedPoses;

/// <summary>A piece of a body with its finished shape.</summary>
/// <param name="Area">Square metres of its surface.</param>
/// <param name="IsHeld">Whether it is part of a tool or weapon.</param>
public readonly record struct ShapedPiece(Piece Piece, Solid Shape, float Area, bool IsHeld);
