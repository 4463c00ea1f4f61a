import type { ComponentProps } from "react";
import { Heading, useAppTheme } from "../../../components";
import { motion } from "../../../components/theme/motion";

const shift = (x: number) => [{ translateX: x }];

/** A title that shakes once, like a head that says no. */
export const ShakingText = ({ style, ...rest }: ComponentProps<typeof Heading>) => {
  const { colors } = useAppTheme();
  const red = { color: colors.error };
  return (
    <Heading
      {...rest}
      style={[
        style,
        motion({
          animationKeyframes: {
            "0%": { ...red, transform: shift(0) },
            "25%": { ...red, transform: shift(20) },
            "50%": { ...red, transform: shift(-20) },
            "75%": { ...red, transform: shift(20) },
            "100%": { color: colors.text, transform: shift(0) },
          },
          animationDuration: "350ms",
          animationTimingFunction: "linear",
        }),
      ]}
    />
  );
};
