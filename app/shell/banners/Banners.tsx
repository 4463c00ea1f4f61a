import { View } from "react-native";
import { AnnouncementsBanner } from "./AnnouncementsBanner";
import { OfflineBanner } from "./OfflineBanner";
import { UnauthorizedUsbDeviceBanner } from "./UnauthorizedUsbDeviceBanner";
import { UnsupportedBanner } from "./UnsupportedBanner";

/** Messages for everybody at the device, shown at the bottom of each screen while they are true. */
export const Banners = () => (
  <View aria-live="polite">
    <OfflineBanner />
    <UnsupportedBanner />
    <AnnouncementsBanner />
    <UnauthorizedUsbDeviceBanner />
  </View>
);
