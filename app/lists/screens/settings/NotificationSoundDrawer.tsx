/*
 * Lets a sound be heard before it is chosen. The icon of an option plays or stops it, while
 * choosing the option gives back its index. That index is what gets stored, so moving sounds in
 * the catalogue would change what stored settings mean.
 */
import { type PopupProps, useAppTheme } from "../../../components";
import { SingleSelectDrawer } from "../../../components/SelectDrawer";
import { t } from "../../../core/translator";
import { getNotificationSounds } from "../../notificationSounds";
import { useSoundPreview } from "./useSoundPreview";

interface Props extends PopupProps<{ readonly value: number }> {
  readonly currentValue: number;
}

/** The sounds to choose from, each with a button to hear it. A sound's value is its place in the catalogue. */
export const NotificationSoundDrawer = ({ currentValue, ...popup }: Props) => {
  const { colors } = useAppTheme();
  const { playing, toggle } = useSoundPreview();
  return (
    <SingleSelectDrawer
      {...popup}
      title={t("Sound")}
      selected={currentValue}
      options={getNotificationSounds().map(({ label, path }, value) => ({
        value,
        label,
        ...(path === playing
          ? {
              icon: "stop-circle-outline",
              iconColor: colors.blue700,
              iconLabel: t("Stop %{label}", { label }),
            }
          : { icon: "play-circle", iconColor: colors.green700, iconLabel: t("Play %{label}", { label }) }),
        // Toggling the sound that plays stops it, and toggling another one stops the first.
        onIconPress: () => toggle(path),
      }))}
    />
  );
};
