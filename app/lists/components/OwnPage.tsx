import { type ReactNode, useEffect, useRef } from "react";
import { useSelector } from "react-redux";
import { LoginFirst } from "../../auth/components/LoginFirst";
import { OwnArea } from "../../auth/components/OwnArea";
import { Page } from "../../components/Page";
import { t } from "../../core/translator";
import { useHistory } from "../../router";
import { LISTS_ROOT } from "../../router/paths";
import { selectAuthedPersonId } from "../../state/auth/personAuth";

interface Props {
  readonly title: string;
  /** Where the page leads when its person is signed out. */
  readonly start?: string;
  readonly children: ReactNode;
}

/**
 * A page for whoever is signed in. At a sign-out it closes, so that the next person finds the lists. Once somebody has begun
 * something there, it stays and waits for them.
 */
export const OwnPage = ({ title, start = LISTS_ROOT, children }: Props) => {
  const history = useHistory();
  const isSignedIn = useSelector(selectAuthedPersonId) !== undefined;
  const wasSignedIn = useRef(isSignedIn);
  useEffect(() => {
    if (wasSignedIn.current && !isSignedIn && !history.unsaved.isThere()) history.replace(start);
    wasSignedIn.current = isSignedIn;
  }, [isSignedIn, history, start]);
  return (
    <OwnArea
      frame={(content) => (
        <Page title={title} parent={start} scrolls={false}>
          {content}
        </Page>
      )}
      locked={<LoginFirst icon="lock-outline" header={t("Log in to go on here.")} />}
    >
      {children}
    </OwnArea>
  );
};
