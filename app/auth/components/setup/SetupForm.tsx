import type { ComponentProps, ReactNode } from "react";
import { Button } from "../../../components";
import { LoaderProgressive } from "../../../components/LoaderProgressive";
import { SetupScreen } from "./SetupScreen";

interface Props extends Omit<ComponentProps<typeof SetupScreen>, "children" | "footer" | "isForm"> {
  readonly submitText: string;
  readonly onSubmit: () => void;
  /** Until then there is nothing to send. */
  readonly isComplete: boolean;
  /** The server is at work; what was entered comes back when it refuses. */
  readonly isBusy?: boolean;
  /** Below the button. */
  readonly links?: ReactNode;
  /** The fields. The last one submits too. */
  readonly children: (submit: () => void) => ReactNode;
}

/** A set-up screen that sends what is entered on it. */
export const SetupForm = ({
  submitText,
  onSubmit,
  isComplete,
  isBusy = false,
  links,
  children,
  ...screen
}: Props) => {
  if (isBusy)
    return (
      <SetupScreen {...screen} isForm>
        <LoaderProgressive />
      </SetupScreen>
    );
  return (
    <SetupScreen
      {...screen}
      isForm
      footer={
        <>
          <Button size="large" disabled={!isComplete} onPress={onSubmit}>
            {submitText}
          </Button>
          {links}
        </>
      }
    >
      {children(() => {
        if (isComplete) onSubmit();
      })}
    </SetupScreen>
  );
};
