import { EmptyState } from "../../components";
import { t } from "../../core/translator";

/** In place of a note that was removed, or that the person who is signed in may not read. */
export const MissingNote = ({ isRestricted }: { readonly isRestricted: boolean }) =>
  isRestricted ? (
    <EmptyState
      icon="lock-outline"
      header={t("Access Restricted")}
      caption={t("You must be a logbook admin to view this log entry.")}
    />
  ) : (
    <EmptyState
      icon="note-text-outline"
      header={t("Logbook Entry Removed")}
      caption={t("This logbook entry has been removed on a different device.")}
    />
  );
