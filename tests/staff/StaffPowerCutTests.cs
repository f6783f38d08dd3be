using Tollaven.Play;
using Xunit;

namespace Tollaven.Tests;

public sealed class StaffPowerCutTests : StaffTest
{
    [Fact]
    public void PowerCutInAnyStepLosesNothingAndTheWorkContinues()
    {
        AddCash(500);
        Order("Cola", 3);
        Order("Fuel 25 L");
        Team.ForEach(worker => worker.BeginShift("free"));
        StationPreferenceBatch.Save();
        var steps = StaffShiftTests.Steps.Select(row => row.Data).ToHashSet();
        while (steps.Count > 0)
        {
            Assert.True(Until(() => Team.Exists(worker => steps.Contains(worker.state)), 150), $"Never seen: {string.Join(", ", steps)}");
            steps.Remove(Team.First(worker => steps.Contains(worker.state)).state);
            Player.Wait(0.6);
            var (before, left) = (Holdings.Now, Stocker.shift.GetRemainingWorkingTime());
            Player.LosePower();
            Assert.Equal(before, Holdings.Now);
            Assert.DoesNotContain(Boxes, box => box.coverIsOpen);
            Assert.Equal(left, Stocker.shift.GetRemainingWorkingTime(), 2.5);
        }
    }
}
