import { StyleSheet, View } from "react-native";
import { Icon, type IconName, Touchable, layoutMetrics } from "../../../components";
import { t } from "../../../core/translator";
import { SeekBar, type SeekProps } from "./SeekBar";

export interface ControlsProps extends SeekProps {
  readonly isControlsVisible: boolean;
  readonly isMuted: boolean;
  readonly isPlaying: boolean;
  readonly onPlayPress: () => void;
  readonly onMutePress: () => void;
  readonly toggleFullScreen: () => void;
}

/** The bar below a film. While it plays and nobody touches it, a thin line is left. */
export const Controls = ({
  isControlsVisible,
  isMuted,
  isPlaying,
  onPlayPress,
  onMutePress,
  toggleFullScreen,
  ...seek
}: ControlsProps) => {
  const seekBar = <SeekBar {...seek} shouldHideKnob={!isControlsVisible} />;
  if (isPlaying && !isControlsVisible) return seekBar;
  return (
    <View role="group" aria-label={t("Video controls")} style={styles.bar}>
      <Control
        icon={isPlaying ? "pause" : "play"}
        size={32}
        label={isPlaying ? t("Pause") : t("Play")}
        onPress={onPlayPress}
      />
      {seekBar}
      <Control
        icon={isMuted ? "volume-off" : "volume-high"}
        color={FAINT}
        label={isMuted ? t("Sound on") : t("Mute")}
        onPress={onMutePress}
      />
      <Control icon="arrow-expand" color={FAINT} label={t("Full screen")} onPress={toggleFullScreen} />
    </View>
  );
};

interface ControlProps {
  readonly icon: IconName;
  readonly size?: number;
  readonly color?: string;
  readonly label: string;
  readonly onPress: () => void;
}

const Control = ({ icon, size = 24, color = "white", label, onPress }: ControlProps) => (
  <Touchable aria-label={label} onPress={onPress} style={styles.control}>
    <Icon name={icon} size={size} color={color} />
  </Touchable>
);

const FAINT = "#ffffff80";

const styles = StyleSheet.create({
  bar: {
    position: "absolute",
    left: 0,
    right: 0,
    bottom: 0,
    height: 48,
    flexDirection: "row",
    alignItems: "center",
    backgroundColor: "#242424",
  },
  control: { width: layoutMetrics.touchTarget, height: 48, alignItems: "center", justifyContent: "center" },
});
