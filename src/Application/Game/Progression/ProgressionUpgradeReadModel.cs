using SharedKernel.Identifiers;

namespace Application.Game.Progression;

public sealed record ProgressionUpgradeReadModel(CatalogId Id, int Level, int NextCost);
