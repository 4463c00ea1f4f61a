import { useId } from "react";
import { StyleSheet } from "react-native";
import Svg, { FeColorMatrix, Filter, Image } from "react-native-svg";
import type { TintedPictureProps } from "./types";

export type * from "./types";

export const TintedPicture = ({ uri, width, height, matrix }: TintedPictureProps) => {
  const filter = useId();
  return (
    <Svg width={width} height={height} style={StyleSheet.absoluteFill}>
      <Filter id={filter} x="0%" y="0%" width="100%" height="100%">
        <FeColorMatrix values={matrix.flat()} />
      </Filter>
      <Image href={uri} width={width} height={height} filter={`url(#${filter})`} />
    </Svg>
  );
};
