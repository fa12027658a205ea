/*
 * Declares the call that delivers the loot described by a request.
 */
namespace Application.Match.Kills;

public interface IBossLootDeliveryPort
{
    void Deliver(BossLootDeliveryRequest request);
}
