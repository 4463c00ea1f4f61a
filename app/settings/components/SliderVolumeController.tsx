/*
 * Keeps a slider in step with the device's volume: it reads the volume once, follows later changes
 * through a subscription, and writes back when the thumb is let go.
 */
import { useEffect, useState } from "react";
import { useDimensions } from "../../components";
import { SplitRow } from "../../components/settingsRows";
import { Slider } from "../../components/Slider";
import { onError } from "../../core/logging";
import { t } from "../../core/translator";
import { sounds } from "../../platform/sound";
import { volume } from "../../platform/volume";

const TEST_SOUND = "glass_ping.mp3";

/**
 * Sets the device's volume, and plays a sound after each change. Hidden where the platform lets no app change the
 * volume.
 */
export const SliderVolumeController = () => {
  const { isMobile } = useDimensions();
  const [value, setValue] = useState<number | null>(null);
  useEffect(() => {
    volume?.get().then(setValue, (error: unknown) => onError("VOLUME_NOT_READ", error));
    // Returns what subscribe gave as the effect's cleanup, so that listening ends with the
    // component.
    return volume?.subscribe(setValue);
  }, []);
  // Null until a first value is known, so the slider does not start at a wrong place.
  if (!volume || value === null) return null;
  const change = async (next: number) => {
    setValue(next);
    try {
      await volume?.set(next);
      // Played only after the volume is set, so that people hear the new level.
      await (await sounds.load(TEST_SOUND)).play();
    } catch (error) {
      onError("VOLUME_NOT_CHANGED", error);
    }
  };
  return (
    <SplitRow title={t("Volume")} description={t("Of everything that this device plays.")}>
      <Slider
        accessibilityLabel={t("Volume")}
        value={value}
        step={0.05}
        onSlidingComplete={(next) => void change(next)}
        style={{ width: isMobile ? 160 : 250 }}
      />
    </SplitRow>
  );
};
