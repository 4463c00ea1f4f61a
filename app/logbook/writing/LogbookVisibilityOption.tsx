/*
 * Draws a checkbox whose state belongs to the caller: a change only calls the toggle, and the mark
 * follows when the new prop arrives.
 */
import { Checkbox } from "../../components";
import { t } from "../../core/translator";

interface Props {
  readonly isVisibleInLogbook: boolean;
  readonly toggleLogbookVisibility: () => void;
}

/** For a note that hangs on something else. */
export const LogbookVisibilityOption = ({ isVisibleInLogbook, toggleLogbookVisibility }: Props) => (
  <Checkbox
    label={t("Add post to Logbook")}
    value={isVisibleInLogbook}
    onValueChange={toggleLogbookVisibility}
  />
);
