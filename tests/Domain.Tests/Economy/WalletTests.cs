using Domain.Economy.Wallet;

namespace Domain.Tests.Economy;

public class WalletTests
{
    private readonly List<long> heard = [];

    [Fact]
    public void A_wallet_reports_only_changes_of_whole_units()
    {
        var wallet = Filled(.2);

        wallet.Credit(.3);
        wallet.Credit(.3);
        Assert.Empty(heard);
        wallet.Credit(.3);
        Assert.True(wallet.TrySpend(0));
        Assert.Equal([1], heard);
    }

    [Theory]
    [InlineData(9.99, 10, false, 9.99)]
    [InlineData(10, 10, true, 0)]
    [InlineData(10.5, 10, true, .5)]
    [InlineData(5.75, 0, true, 5.75)]
    public void Fractions_pay_for_nothing_and_are_kept(double balance, long price, bool paid, double left)
    {
        var wallet = Filled(balance);

        Assert.Equal(paid, wallet.TrySpend(price));
        Assert.Equal((left, (long)left), (wallet.PreciseBalance, wallet.Balance));
    }

    [Fact]
    public void Invalid_amounts_leave_a_wallet_unchanged()
    {
        var wallet = Filled(double.MaxValue);

        Assert.Equal(long.MaxValue, wallet.Balance);
        Assert.Equal(
            "The wallet balance overflowed.", Assert.Throws<OverflowException>(() => wallet.Credit(double.MaxValue)).Message);
        foreach (var amount in (double[])[-1, double.NaN, double.PositiveInfinity])
        {
            Assert.Throws<ArgumentOutOfRangeException>("amount", () => wallet.Credit(amount));
            Assert.Throws<ArgumentOutOfRangeException>("initialBalance", () => new Wallet(amount));
        }
        Assert.Throws<ArgumentOutOfRangeException>("amount", () => wallet.TrySpend(-1));
        Assert.Equal(double.MaxValue, wallet.PreciseBalance);
        Assert.Empty(heard);
    }

    private Wallet Filled(double balance)
    {
        var wallet = new Wallet(balance);
        wallet.BalanceChanged += heard.Add;
        return wallet;
    }
}
