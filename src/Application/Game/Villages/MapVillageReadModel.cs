using SharedKernel.Identifiers;

namespace Application.Game.Villages;

public sealed record MapVillageReadModel(CatalogId Id, bool Unlocked, bool Completed);
