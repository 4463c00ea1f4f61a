import { Suspense } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Loader } from "../../components";
import { StoreModules } from "../../components/StoreModules";
import type { State } from "../../core/store/state";
import { ErrorBoundary } from "../../crash/ErrorBoundary";
import { revertListState, selectStateRevertedTimestamp } from "../../items/state/lists";
import { Redirect, type RouteEntry, Routes, useHistory } from "../../router";
import { ListsModule } from "../state/ListsModule";

const MODULES = [ListsModule];

interface Props {
  readonly routes: readonly RouteEntry[];
  /** Path of the screen to which people go after another one has failed. */
  readonly main: string;
  /** The path for those that the routes don't know. */
  readonly getDefaultRoute: () => string;
  /** Adds to the report of a screen that has failed. */
  readonly mapStateToErrors: (state: State) => Readonly<Record<string, unknown>>;
}

/** Goes around the screens of each area whose work is done in lists: lists, processes and work orders. */
export const ListsFrame = (props: Props) => (
  <StoreModules modules={MODULES}>
    <FrameContainer {...props} />
  </StoreModules>
);

const FrameContainer = ({ routes, main, getDefaultRoute, mapStateToErrors }: Props) => {
  const history = useHistory();
  const dispatch = useDispatch();
  const reset = () => {
    dispatch(revertListState());
    history.push(main);
  };
  return (
    <ErrorBoundary
      componentName="Lists"
      mapStateToErrors={mapStateToErrors}
      lastRetryTimestamp={useSelector(selectStateRevertedTimestamp)}
      onReset={reset}
    >
      <Suspense fallback={<Loader delay={300} />}>
        <Routes routes={routes} fallback={<Redirect to={getDefaultRoute} />} />
      </Suspense>
    </ErrorBoundary>
  );
};
