import type { ReactNode } from "react";
import { View } from "react-native";
import { noteActivity } from "../../core/application/activity";

/** Notes each touch, key and turn of a wheel as activity, and passes them on. */
export const ActivityArea = ({ children }: { readonly children: ReactNode }) => (
  <View
    style={{ flex: 1 }}
    onStartShouldSetResponderCapture={() => {
      noteActivity();
      return false;
    }}
    onKeyDownCapture={noteActivity}
    // Only browsers have it.
    {...{ onWheel: noteActivity }}
  >
    {children}
  </View>
);
