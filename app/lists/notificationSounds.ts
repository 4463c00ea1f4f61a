import { t } from "../core/translator";

/** Whether a sound goes on until somebody touches the device. */
export const SoundRepeatConfig = { DoNotRepeat: 0, UntilUserInteraction: 1 } as const;

export const getSoundRepeatConfigText = (value: number): string =>
  value === SoundRepeatConfig.UntilUserInteraction ? t("Continuously") : t("Does not repeat");

interface NotificationSound {
  readonly label: string;
  /** File name in assets/public/sounds. */
  readonly path: string;
}

/** Settings keep a sound by its place here, so the order stays, and new ones come last. */
export const getNotificationSounds = (): readonly NotificationSound[] => [
  { label: t("Airplane Chime"), path: "airplane_chime.mp3" },
  { label: t("Alarm Cloud"), path: "alarm_cloud.mp3" },
  { label: t("Alarm"), path: "alarm1.mp3" },
  { label: t("Electrical Sweep"), path: "electrical_sweep.mp3" },
  { label: t("Glass Ping"), path: "glass_ping.mp3" },
  { label: t("Laser Cannon"), path: "laser_cannon.mp3" },
  { label: t("Metal Clang"), path: "metal_clang.mp3" },
  { label: t("Pager"), path: "pager.mp3" },
  { label: t("Alien Machine Gun"), path: "alien_machine_gun.mp3" },
];
