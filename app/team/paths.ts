import { PEOPLE_ROOT } from "../router/paths";

export const PERSON_DETAIL = `${PEOPLE_ROOT}/detail/:id`;

export const getPersonPath = (id: string): string => `${PEOPLE_ROOT}/detail/${encodeURIComponent(id)}`;
