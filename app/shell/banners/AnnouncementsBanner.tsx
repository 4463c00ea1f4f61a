/*
 * Shows a banner with the number of announcements while somebody is signed in and has any, and
 * opens them when pressed. The person comes from the store, the announcements from the provider's
 * context, so this must be rendered below that provider.
 */
import { useSelector } from "react-redux";
import { useAppTheme, usePromisePortal } from "../../components";
import { BottomBanner } from "../../components/BottomBanner";
import { openOrTell } from "../../components/openOrTell";
import { t } from "../../core/translator";
import { useAnnouncements } from "../../logbook/announcements/AnnouncementsProvider";
import { selectAuthedPersonId } from "../../state/auth/personAuth";

/**
 * The count picks the form and fills the placeholder: 1 gives the first text, 3 gives "You have
 * (3) Announcements".
 */
const WAITING = { one: "You have 1 Announcement", other: "You have (%{count}) Announcements" };

/** Says that the signed-in person has announcements to read. */
export const AnnouncementsBanner = () => {
  const { colors } = useAppTheme();
  const { showPortal } = usePromisePortal();
  const personId = useSelector(selectAuthedPersonId);
  const announcements = useAnnouncements();
  if (!personId || announcements.length === 0) return null;
  // The modal's code is loaded at the first press, not with the banner.
  const show = async () => {
    const { AnnouncementsModalAdapter } =
      await import("../../logbook/announcements/AnnouncementsModalAdapter");
    showPortal(AnnouncementsModalAdapter, { personId });
  };
  return (
    <BottomBanner
      icon="bullhorn"
      text={t(WAITING, { count: announcements.length })}
      backgroundColor={colors.blue500}
      textColor={colors.white1}
      onPress={() => void openOrTell(show)}
    />
  );
};
