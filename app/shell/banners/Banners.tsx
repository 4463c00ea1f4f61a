import { View } from "react-native";
import { AnnouncementsBanner } from "./AnnouncementsBanner";
import { OfflineBanner } from "./OfflineBanner";
import { UnauthorizedUsbDeviceBanner } from "./UnauthorizedUsbDeviceBanner";
import { UnsupportedBanner } from "./UnsupportedBanner";

/** What everybody at the device should know, below whatever they are doing. Each is there only while it holds. */
export const Banners = () => (
  <View aria-live="polite">
    <OfflineBanner />
    <UnsupportedBanner />
    <AnnouncementsBanner />
    <UnauthorizedUsbDeviceBanner />
  </View>
);
