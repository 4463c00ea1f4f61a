import type { ComponentProps, ReactNode } from "react";
import { Button } from "../../../components";
import { LoaderProgressive } from "../../../components/LoaderProgressive";
import { SetupScreen } from "./SetupScreen";

interface Props extends Omit<ComponentProps<typeof SetupScreen>, "children" | "footer" | "isForm"> {
  readonly submitText: string;
  readonly onSubmit: () => void;
  /** Everything needed is filled in. */
  readonly isComplete: boolean;
  /** The entries were sent, and the server hasn't answered. */
  readonly isBusy?: boolean;
  /** Drawn below the button. */
  readonly links?: ReactNode;
  /** Draws the fields. The last one calls `submit` at the Enter key. */
  readonly children: (submit: () => void) => ReactNode;
}

/** A set-up screen with fields and a button that sends them. */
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
