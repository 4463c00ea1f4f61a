import { t } from "../../core/translator";
import { JustToConfirmDialog } from "./JustToConfirmDialog";

interface Props {
  readonly open: boolean;
  /** The person whose first weekly availability it is. */
  readonly person?: { readonly firstName?: string | null } | null;
  /** A manager approves the availability; others have just sent it. */
  readonly isManager?: boolean;
  readonly loading?: boolean;
  readonly onClose: () => void;
  readonly onSubmit: () => void;
}

/** Warns that an approval deletes what the person has entered in the older application. */
export const FirstAvailabilityWarningDialog = ({ person, isManager = true, onClose, ...rest }: Props) => {
  const messages = isManager
    ? [
        t(
          "%{employeeFirstName} has been using the old “unavailable” feature. As part of transitioning to the new Kevra availability feature, when %{employeeFirstName}’s new availability is approved it will automatically clean out and remove any lingering “unavailable” requests.",
          { employeeFirstName: person?.firstName ?? "" },
        ),
      ]
    : [
        t("When your new availability is approved, all of your old “unavailable” requests will be removed."),
        t(
          "Please discontinue using the Kevra Lite app and submit any changes to your availability in this app.",
        ),
      ];
  return (
    <JustToConfirmDialog
      {...rest}
      shouldShowMoreDetails
      title={t("Clearing old requests")}
      messages={messages}
      isManager={isManager}
      onCancel={onClose}
      onDiscard={onClose}
    />
  );
};
