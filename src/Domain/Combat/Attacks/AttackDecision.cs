namespace Domain.Combat.Attacks;

public readonly record struct AttackDecision(AttackDelivery Delivery, double Damage);
