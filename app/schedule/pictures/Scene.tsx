import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import Svg from "react-native-svg";

/** The common size of the kitchen's drawings, which lie over each other. */
export const SCENE = { width: 512, height: 200 };

export const Scene = ({ children }: { readonly children: ReactNode }) => (
  <View aria-hidden style={StyleSheet.absoluteFill}>
    <Svg width="100%" height="100%" viewBox={`0 0 ${SCENE.width} ${SCENE.height}`}>
      {children}
    </Svg>
  </View>
);
