import { KeyboardAvoidingView } from "react-native";
import { SafeAreaProvider, SafeAreaView } from "react-native-safe-area-context";
import type { SafeArea as Type } from "./types";

export const SafeArea: Type = ({ children, ...rest }) => (
  <SafeAreaProvider>
    <SafeAreaView {...rest}>
      {/* The page gets smaller for the keyboard of the screen, as it does in a browser. */}
      <KeyboardAvoidingView behavior="padding" style={{ flex: 1 }}>
        {children}
      </KeyboardAvoidingView>
    </SafeAreaView>
  </SafeAreaProvider>
);
