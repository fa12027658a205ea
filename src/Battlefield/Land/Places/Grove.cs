namespace Battlefield.Land.Places;

/// <summary>Trees and bushes that grow together.</summary>
/// <param name="Trees">Which trees, each as often as it is named.</param>
/// <param name="Density">How close they stand in the depth of a wood, up to 1.</param>
/// <param name="Lowest">The lowest and the highest level on which they grow.</param>
/// <param name="Below">What grows beneath them and on open land near by.</param>
public sealed record Grove(string[] Trees, float Density, int Lowest, int Highest, string[] Below);
