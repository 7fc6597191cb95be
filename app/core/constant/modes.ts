import { constant } from '.';

/** The demo home is on show: it has no devices, and commands edit the home document instead. */
export const isDemo = () => constant.MESH_DEMO === 1;

export const isOrvine = () => constant.THEME_UID === constant.ORVINE_THEME_UID;

export const isJaFyrdal = () => constant.THEME_UID === constant.JA_FYRDAL_THEME_UID;

/** All devices around are being added to one room. */
export const isAddingAll = () => constant.ADD_ALL_ROOM_ID !== -1;
