import { LoginFirst } from "../../../auth/components/LoginFirst";
import { t } from "../../../core/translator";

type Texts = Readonly<Record<string, string | undefined>>;

const getHeaders = (): Texts => {
  const history = t("List history locked.");
  return {
    TODAY: history,
    YESTERDAY: history,
    LAST_7_DAYS: history,
    REVIEW: history,
    MINE: t("My lists locked."),
    MANAGE: t("Manage lists locked."),
  };
};

const getCaptions = (): Texts => {
  const history = t("You must first log in with your PIN to view list history.");
  return {
    TODAY: history,
    YESTERDAY: history,
    LAST_7_DAYS: history,
    REVIEW: history,
    MINE: t("You must first log in with your PIN to your lists."),
    MANAGE: t("You must first log in with your PIN to manage lists."),
  };
};

/** Shown in place of lists for which somebody has to sign in first. */
export const LockedState = ({ listCategory }: { readonly listCategory: string }) => (
  <LoginFirst icon="lock-outline" header={getHeaders()[listCategory]} caption={getCaptions()[listCategory]} />
);
