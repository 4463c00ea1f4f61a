/*
 * Draws a horn over two curved areas of blue, at a fixed size in which one unit of the drawing is
 * one point. The areas take their blues from the theme, a step further along the scale in the dark
 * one, and the horn takes its colours from `useInks`. Later shapes cover earlier ones, so their
 * order matters.
 */
import Svg, { G, Path } from "react-native-svg";
import { useAppTheme } from "../../components";
import { useInks } from "./inks";

/** The picture of a notice, for the upper right corner of a band in the primary colour. */
export const Bullhorn = () => {
  const inks = useInks();
  const { dark, colors } = useAppTheme();
  return (
    <Svg viewBox="0 0 298 111" width={298} height={111}>
      <Path d="M298 0H150c10 60 60 100 148 111Z" fill={dark ? colors.blue600 : colors.blue500} />
      <Path d="M298 0H196c8 44 42 72 102 80Z" fill={dark ? colors.blue500 : colors.blue400} />
      <G transform="translate(232 46) rotate(-14)">
        <Path d="M-8 12l7 26a7 7 0 0 0 14-3l-5-23Z" fill={inks.blueShade} />
        <Path d="M-30-10h26v24h-26a12 12 0 0 1 0-24Z" fill={inks.red} />
        <Path d="M-6-11L34-32V36L-6 15Z" fill={inks.cloth} />
        <Path d="M34-34a8 36 0 0 1 0 72a8 36 0 0 1 0-72Z" fill={inks.clothShade} />
        <Path d="M-6-11v26" stroke={inks.lamp} strokeWidth={5} />
      </G>
      <Path d="M280 10l8-7M286 30l9-2M286 50l9 4" stroke={inks.lamp} strokeWidth={4} strokeLinecap="round" />
    </Svg>
  );
};
