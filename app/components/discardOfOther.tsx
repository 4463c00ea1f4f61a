import { t } from "../core/translator";
import { ConfirmModal } from "./ConfirmModal";
import type { PopupProps } from "./portal/host";
import { PromisePortal } from "./portal/PromisePortal";

interface Props extends PopupProps {
  readonly name: string;
  readonly isOver: AbortSignal;
}

/** A component, so that it is drawn again in the language of whoever has just signed in. */
const DiscardOfOther = ({ name, ...popup }: Props) => (
  <ConfirmModal
    {...popup}
    title={t("Discard what was entered?")}
    text={t("%{name} has not saved it.", { name })}
    confirmText={t("Discard")}
  />
);

/** Asks somebody whether what another person has begun may be dropped. */
export const mayDiscardOf = async (name: string, isOver: AbortSignal): Promise<boolean> =>
  !(await PromisePortal.showPortalAsync(DiscardOfOther, { name, isOver })).cancelled;
