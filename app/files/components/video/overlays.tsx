/*
 * Draws the large round buttons over a film that hasn't begun or has ended. For the first, it also
 * takes a still from the film, shows it behind the button and gives it up when the overlay goes or
 * the address changes.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, type IconName, Touchable } from "../../../components";
import { ResolveUriImage } from "../../../components/image/ResolveUriImage";
import { removePhotos } from "../../../components/photo/removePhotos";
import { t } from "../../../core/translator";
import { device } from "../../../platform/device";
import { videoStills } from "../../../platform/video";

interface PlayVideoOverlayProps {
  readonly onPlay: () => void;
  readonly address: string;
}

/** Covers a film that hasn't begun with a picture of it, where the system's player shows none. */
export const PlayVideoOverlay = ({ onPlay, address }: PlayVideoOverlayProps) => {
  // Undefined until a still is found. The button works without it.
  const [still, setStill] = useState<string>();
  useEffect(() => {
    if (device.info.platform === "ios") return;
    // A failure becomes null, so it only means that there is no picture. Both uses of the promise
    // below rely on that.
    const taken = videoStills.get(address).catch(() => null);
    // Keeps a still that comes late from being shown for another address or after the overlay has
    // gone.
    let isWanted = true;
    void taken.then((found) => isWanted && found && setStill(found.path));
    return () => {
      isWanted = false;
      // Waits on the same promise, so that a still which is finished only after the overlay has
      // gone is removed as well.
      void taken.then((found) => found && removePhotos([found.path]));
    };
  }, [address]);
  return (
    <View style={styles.overlay}>
      {still && (
        <ResolveUriImage aria-hidden uri={`file://${still}`} resizeMode="contain" style={styles.still} />
      )}
      <RoundButton icon="play" label={t("Play video")} onPress={onPlay} />
    </View>
  );
};

export const VideoEndedOverlay = ({ onReplay }: { readonly onReplay: () => void }) => (
  <View style={styles.overlay}>
    <RoundButton icon="replay" label={t("Replay video")} onPress={onReplay} />
  </View>
);

interface RoundButtonProps {
  readonly icon: IconName;
  readonly label: string;
  readonly onPress: () => void;
}

const RoundButton = ({ icon, label, onPress }: RoundButtonProps) => (
  <Touchable aria-label={label} onPress={onPress}>
    <Icon name={icon} size={128} color="white" style={styles.icon} />
  </Touchable>
);

const styles = StyleSheet.create({
  overlay: { position: "absolute", inset: 0, alignItems: "center", justifyContent: "center" },
  still: { position: "absolute", inset: 0 },
  // A shadow, to be visible on a white film, too.
  icon: { textShadowColor: "#00000080", textShadowOffset: { width: 0, height: 4 }, textShadowRadius: 20 },
});
