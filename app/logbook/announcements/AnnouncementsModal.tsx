import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useStore } from "react-redux";
import { Button, Text, useAppTheme } from "../../components";
import { DialogBox } from "../../components/DialogBox";
import { DialogFrame } from "../../components/portal/Layer";
import type { State } from "../../core/store/state";
import { nowInSeconds } from "../../core/time";
import { t } from "../../core/translator";
import { isOnDevice } from "../../files/downloadStatus";
import { resetOptionsSelected, selectFailedAttempts } from "../state/announcements";
import { AnnouncementFrame } from "./AnnouncementFrame";
import { AnnouncementQuestion } from "./AnnouncementQuestion";
import { confirmAnnouncements } from "./confirmAnnouncements";
import { ExitConfirmation } from "./ExitConfirmation";
import { useWalk } from "./useWalk";
import type { Announcement } from "./walk";

interface Props {
  /** The announcements that the person has to read, at least one: see `useOpenAnnouncements`. */
  readonly announcements: readonly Announcement[];
  /** Global id. */
  readonly personId: string;
  /** Called when the person leaves before the end. */
  readonly close: () => void;
  /** Called in place of `close` when a notification opens another screen. */
  readonly onLedAway?: () => void;
  /** Called when the pop-up closes, in any case. */
  readonly closeAnnouncementModal: () => void;
  /** The clock-in that has waited until everything was read and answered. */
  readonly clockInCallback?: () => void;
  /**
   * The pop-up follows a sign-in. Otherwise it comes before a clock-in, which is given up when the person leaves early.
   */
  readonly isFromLogin?: boolean;
}

/**
 * Leads a person through the announcements: first all are read, then their questions are asked. Announcements with a
 * wrong answer come again until all answers are right. Only then all of them are confirmed.
 */
export const AnnouncementsModal = ({
  announcements,
  personId,
  close,
  onLedAway = close,
  closeAnnouncementModal,
  clockInCallback,
  isFromLogin = false,
}: Props) => {
  const { colors } = useAppTheme();
  const store = useStore<State>();
  const dispatch = useDispatch();
  const [isVisible, setIsVisible] = useState(true);
  const [isLeaving, setIsLeaving] = useState(false);
  const [begun] = useState(announcements);
  const end = () => {
    setIsVisible(false);
    dispatch(resetOptionsSelected());
    closeAnnouncementModal();
  };
  const complete = () => {
    const failedAttempts = selectFailedAttempts(store.getState());
    const completionTimestamp = nowInSeconds();
    // Leaves out what was confirmed on another device meanwhile, and files that this device doesn't have: those come
    // again.
    const read = announcements.filter(
      ({ id, file }) => begun.some((announcement) => announcement.id === id) && (!file || isOnDevice(file)),
    );
    // Not awaited: confirming empties the list of announcements, and this pop-up is gone then.
    void confirmAnnouncements(
      personId,
      read.map(({ id }) => ({
        announcementId: id,
        completionTimestamp,
        failedAttempts: failedAttempts[id] ?? 0,
      })),
    );
    clockInCallback?.();
    end();
  };
  const { step, isFirst, isLast, mayGoOn, goOn, goBack } = useWalk(begun, personId, complete);
  if (!isVisible) return null;

  const getContent = () => {
    if (!step)
      return (
        <Text role="alert" style={styles.message}>
          {t(
            "You have answered one or more questions incorrectly. Please review the announcement(s) and try again.",
          )}
        </Text>
      );
    const { announcement, question } = step;
    return question ? (
      <AnnouncementQuestion key={question.id} question={question} announcementId={announcement.id} />
    ) : (
      <AnnouncementFrame key={announcement.id} file={announcement.file} />
    );
  };
  const getForwardText = () => {
    if (!step) return t("Review announcements");
    return isLast ? t("Done") : t("Next");
  };
  const askToLeave = () => setIsLeaving(true);
  return (
    <DialogFrame
      onDismiss={isFromLogin ? close : askToLeave}
      onLedAway={onLedAway}
      style={{ backgroundColor: colors.surface }}
    >
      <DialogBox.Header title={step?.announcement.title || t("Review announcements")} />
      <View style={styles.content}>{getContent()}</View>
      <View style={[styles.footer, { borderColor: colors.divider }]}>
        {step && (
          <Button asLink onPress={askToLeave} style={styles.exit}>
            {t("Exit")}
          </Button>
        )}
        {step && !isFirst && (
          <Button outlined type="gray" onPress={goBack}>
            {t("Back")}
          </Button>
        )}
        <Button
          type={step ? "blue" : "gray"}
          disabled={!mayGoOn}
          onPress={() => goOn()}
          // Without an edge the gray button would look disabled.
          style={!step && { borderColor: colors.textMuted }}
        >
          {getForwardText()}
        </Button>
      </View>
      {isLeaving && (
        <ExitConfirmation
          isFromLogin={isFromLogin}
          stay={() => setIsLeaving(false)}
          exit={() => {
            end();
            close();
          }}
        />
      )}
    </DialogFrame>
  );
};

const styles = StyleSheet.create({
  content: { flex: 1 },
  message: { margin: "auto", padding: 24, maxWidth: 560, textAlign: "center" },
  footer: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "flex-end",
    gap: 12,
    paddingVertical: 12,
    paddingHorizontal: 16,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  exit: { width: 100, marginRight: "auto" },
});
