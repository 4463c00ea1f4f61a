/*
 * Draws the buttons and the seek bar under a film, and keeps no state of its own. Each press goes
 * to a callback in the props, and the change comes back as new props from `VideoController` by way
 * of `VideoPlayer`. The seek props pass unchanged to `SeekBar`, and the buttons share `Control`
 * for their size, label and focus ring.
 */
import { StyleSheet, View } from "react-native";
import { FOCUS_RING_INSIDE, Icon, type IconName, Touchable, layoutMetrics } from "../../../components";
import { t } from "../../../core/translator";
import { SeekBar, type SeekProps } from "./SeekBar";
import type { VideoStyles } from "./styles";

export interface ControlsProps extends SeekProps {
  readonly customStyles: VideoStyles;
  readonly disableFullScreen?: boolean;
  /**
   * Counts only while `isPlaying` is true. `VideoController` passes true for a paused film, so
   * that its knob and buttons stay.
   */
  readonly isControlsVisible: boolean;
  readonly isMuted: boolean;
  readonly isPlaying: boolean;
  readonly onPlayPress: () => void;
  readonly onMutePress: () => void;
  readonly toggleFullScreen: () => void;
}

/** The bar below a film. It shrinks to a thin line while the film plays and nobody touches it. */
export const Controls = ({
  customStyles,
  disableFullScreen = false,
  isControlsVisible,
  isMuted,
  isPlaying,
  onPlayPress,
  onMutePress,
  toggleFullScreen,
  ...seek
}: ControlsProps) => {
  // Made before the choice below, since it stands alone while the film plays untouched and sits
  // between the buttons otherwise.
  const seekBar = <SeekBar {...seek} customStyles={customStyles} shouldHideKnob={!isControlsVisible} />;
  if (isPlaying && !isControlsVisible) return seekBar;
  return (
    <View role="group" aria-label={t("Video controls")} style={[styles.bar, customStyles.controls]}>
      <Control
        icon={isPlaying ? "pause" : "play"}
        size={32}
        label={isPlaying ? t("Pause") : t("Play")}
        onPress={onPlayPress}
        customStyles={{
          controlButton: [customStyles.controlButton, customStyles.playControl],
          controlIcon: customStyles.playIcon,
        }}
      />
      {seekBar}
      <VolumeControl customStyles={customStyles} isMuted={isMuted} onPress={onMutePress} />
      {!disableFullScreen && (
        <Control
          icon="arrow-expand"
          color={FAINT}
          label={t("Fullscreen")}
          onPress={toggleFullScreen}
          customStyles={customStyles}
        />
      )}
    </View>
  );
};

interface VolumeControlProps {
  readonly customStyles: VideoStyles;
  readonly isMuted: boolean;
  readonly onPress: () => void;
}

const VolumeControl = ({ isMuted, ...rest }: VolumeControlProps) => (
  <Control
    {...rest}
    icon={isMuted ? "volume-off" : "volume-high"}
    color={FAINT}
    label={isMuted ? t("Sound on") : t("Mute")}
  />
);

interface ControlProps {
  readonly icon: IconName;
  readonly size?: number;
  readonly color?: string;
  readonly label: string;
  readonly onPress: () => void;
  /**
   * Only two styles are picked, so the play button can pass its own mix: `playControl` after
   * `controlButton`, where the later one wins.
   */
  readonly customStyles: Pick<VideoStyles, "controlButton" | "controlIcon">;
}

/**
 * The icon carries no words, so `label` is the name that screen readers tell.
 */
const Control = ({ icon, size = 24, color = "white", label, onPress, customStyles }: ControlProps) => (
  <Touchable aria-label={label} onPress={onPress} style={[styles.control, customStyles.controlButton]}>
    <Icon name={icon} size={size} color={color} style={customStyles.controlIcon} />
  </Touchable>
);

/**
 * White at about half strength, which leaves the play button, in full white, the most visible one.
 */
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
  control: {
    width: layoutMetrics.touchTarget,
    height: 48,
    alignItems: "center",
    justifyContent: "center",
    ...FOCUS_RING_INSIDE,
  },
});
