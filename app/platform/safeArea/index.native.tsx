import { SafeAreaProvider, SafeAreaView } from "react-native-safe-area-context";
import type { SafeArea as Type } from "./types";

export const SafeArea: Type = (props) => (
  <SafeAreaProvider>
    <SafeAreaView {...props} />
  </SafeAreaProvider>
);
