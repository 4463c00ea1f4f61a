/*
 * Draws a waving figure in the coordinates of `Scene`, so that it fits together with the other
 * drawings of that size. The shapes go from back to front: the raised arm, the body and apron, the
 * head, and last the hat, which covers the top of the head.
 */
import { G, Path } from "react-native-svg";
import { useInks } from "./inks";
import { Scene } from "./Scene";

/** Somebody who waves from behind the counter. */
export const Cook = () => {
  // The group's round line ends turn a line of length 0.1 into a dot, which makes the palm and the
  // eyes. Moved down by 3, the body ends at 153, behind the counter's top edge, which covers 150
  // to 160 when `Counter` is drawn over it.
  const inks = useInks();
  return (
    <Scene>
      <G transform="translate(297 3)" fill="none" strokeLinecap="round">
        <Path d="M104 102c16 8 28 2 32-28" stroke={inks.clothShade} strokeWidth={17} />
        <Path d="M129 66l-5-12M135 64v-14M141 66l6-11" stroke={inks.skin} strokeWidth={5} />
        <Path d="M135 68v.1" stroke={inks.skin} strokeWidth={18} />

        <Path d="M20 150c0-40 10-58 32-62h36c22 4 30 22 30 62Z" fill={inks.cloth} />
        <Path d="M32 148c0-18 1-28 6-40" stroke={inks.clothShade} strokeWidth={3} />
        <Path d="M50 113l6-25M90 113l-6-25" stroke={inks.blueShade} strokeWidth={5} />
        <Path d="M46 112h48l4 38H42Z" fill={inks.blue} />

        <Path d="M60 74h20v14c0 6-20 6-20 0Z" fill={inks.skinShade} />
        <Path d="M54 87c8 8 24 8 32 0l4 6c-10 10-30 10-40 0Z" fill={inks.lamp} />
        <Path d="M48 44h44v18c0 14-10 22-22 22s-22-8-22-22Z" fill={inks.skin} />
        <Path
          d="M46 42h8c1 8 0 14-3 18-4-2-6-10-5-18ZM94 42h-8c-1 8 0 14 3 18 4-2 6-10 5-18Z"
          fill={inks.hair}
        />
        <Path d="M61 58v.1M79 58v.1" stroke={inks.hair} strokeWidth={5} />
        <Path d="M62 69c4 5 12 5 16 0" stroke={inks.hair} strokeWidth={2.4} />

        <Path d="M46 46V32c-12-2-12-20 2-21C54-2 86-2 92 11c14 1 14 19 2 21v14Z" fill={inks.cloth} />
        <Path d="M46 38h48v8H46Z" fill={inks.clothShade} />
      </G>
    </Scene>
  );
};
