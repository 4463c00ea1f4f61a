/*
 * Draws two looping pictures out of icons. Their keyframes are created once for the module, while
 * the colors come from the theme on each render. For screen readers each picture is one image with
 * a sentence as its label, so that the motion is told in words.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useAppTheme } from "../../components";
import { motion } from "../../components/theme/motion";
import { t } from "../../core/translator";

// Animations that show people how to plug a printer in and out.

const shift = (x: number) => ({ transform: [{ translateX: x }] });

/**
 * The cable moves out until 1200 ms, stays out until 2400 ms, is back at 3600 ms and rests until
 * 4000 ms. Equal neighboring frames make the pauses, and equal first and last frames let the loop
 * restart without a jump.
 */
const UNPLUGGED = motion({
  animationKeyframes: {
    "0%": shift(0),
    "30%": shift(56),
    "60%": shift(56),
    "90%": shift(0),
    "100%": shift(0),
  },
  animationDuration: "4000ms",
  animationIterationCount: "infinite",
});

export const UnplugPicture = () => {
  const { colors } = useAppTheme();
  return (
    <View
      role="img"
      aria-label={t("A USB cable is pulled out of the printer and plugged in again.")}
      style={[styles.picture, { backgroundColor: colors.gray100 }]}
    >
      <Icon name="printer-pos" size={96} color={colors.textMuted} />
      <View style={[styles.cable, UNPLUGGED]}>
        <Icon name="usb-port" size={40} color={colors.text} />
        <View style={[styles.line, { backgroundColor: colors.text }]} />
      </View>
    </View>
  );
};

/**
 * Keeps the timing of the cable. The opacity stops at 0.2, so a dim tablet stays visible while it
 * is off.
 */
const RESTARTED = motion({
  animationKeyframes: {
    "0%": { opacity: 1 },
    "30%": { opacity: 0.2 },
    "60%": { opacity: 0.2 },
    "90%": { opacity: 1 },
    "100%": { opacity: 1 },
  },
  animationDuration: "4000ms",
  animationIterationCount: "infinite",
});

export const RebootPicture = () => {
  const { colors } = useAppTheme();
  return (
    <View
      role="img"
      aria-label={t("A tablet turns off and on again.")}
      style={[styles.picture, { backgroundColor: colors.gray100 }]}
    >
      <Icon name="restart" size={40} color={colors.text} />
      <View style={RESTARTED}>
        <Icon name="tablet" size={96} color={colors.primary} />
      </View>
    </View>
  );
};

/**
 * Hiding the overflow keeps the moving cable inside the rounded box: plug and line are 40 + 72 =
 * 112 wide and shift by 56.
 */
const styles = StyleSheet.create({
  picture: {
    height: 144,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    gap: 8,
    overflow: "hidden",
    borderRadius: 16,
  },
  cable: { flexDirection: "row", alignItems: "center" },
  line: { width: 72, height: 4 },
});
