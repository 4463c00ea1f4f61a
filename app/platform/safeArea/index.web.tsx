import { useEffect } from "react";
import { useWindowDimensions, View, type ViewStyle } from "react-native";
import { screen } from "../screen";
import type { SafeArea as Type } from "./types";

/** Scrolls to the field in which somebody types. */
const showField = (): void => {
  document.querySelector(":focus:read-write")?.scrollIntoView({ block: "nearest" });
};

export const SafeArea: Type = ({ isPage = false, style, ...rest }) => {
  const { height } = useWindowDimensions();
  useEffect(() => {
    if (isPage) showField();
  }, [isPage, height]);
  return <View {...rest} style={[EDGES, isPage && LEAST_ROOM, style]} />;
};

const EDGES = {
  paddingTop: "env(safe-area-inset-top)",
  paddingRight: "env(safe-area-inset-right)",
  paddingBottom: "env(safe-area-inset-bottom)",
  paddingLeft: "env(safe-area-inset-left)",
} as ViewStyle;

/**
 * Room for the title, a field and the buttons of a pop-up. Where the keyboard leaves less, the whole page scrolls. Panels on
 * their way in are cut off, so that it never scrolls to them.
 */
const LEAST_ROOM = { minHeight: 170 + 80 * screen.textScale(), overflow: "clip" } as object;
