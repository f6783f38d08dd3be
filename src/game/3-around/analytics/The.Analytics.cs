namespace Tollaven;

public static partial class The
{
    public static PrivacyFlow Privacy => PrivacyFlow.Instance;
}
