import { Platform } from "react-native";
import { WebView } from "react-native-webview";
import type { OfficeView as Type } from "./types";

/** The web view of iOS reads such documents itself. That of Android would offer to download them. */
export const OfficeView: Type =
  Platform.OS === "ios"
    ? ({ address }) => (
        <WebView source={{ uri: address }} originWhitelist={["file://*"]} allowingReadAccessToURL={address} />
      )
    : null;
