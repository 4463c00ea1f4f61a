import type { ReactNode } from "react";
import { View } from "react-native";
import { noteActivity } from "../../core/application/activity";

/** Notices every touch and key inside, and lets them pass. */
export const ActivityArea = ({ children }: { readonly children: ReactNode }) => (
  <View
    style={{ flex: 1 }}
    onStartShouldSetResponderCapture={() => {
      noteActivity();
      return false;
    }}
    onKeyDownCapture={noteActivity}
  >
    {children}
  </View>
);
