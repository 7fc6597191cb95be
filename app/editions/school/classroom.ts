import { HomeChange } from '../../core/codes';
import { constant } from '../../core/constant';
import { isDemo } from '../../core/constant/modes';
import { currentNet, editHomes, homeOf } from '../../core/home/homes';
import type { HomeEntry, NetEntry } from '../../core/home/homeTypes';
import { newHome } from '../../core/home/newHome';
import { twoDigits } from '../../core/numberTexts';
import { settings } from '../../core/settings';
import { EducateUtil } from '../../devices/EducateUtil';
import { joinHome } from '../../mesh/joinHome';

export type Classroom = Pick<NetEntry, 'netId' | 'name'>;

/** Grades and classes count from 1. */
export const classroomId = (grade: number, classNumber: number) => twoDigits(grade) + twoDigits(classNumber);

export const isClassroomId = (netId: string) => Number(netId) > 100 && Number(netId) < 2000;

/** The current home, unless that is an ordinary one or the sample. */
export function currentClassroom(): NetEntry | undefined {
  const net = currentNet();
  return net && isClassroomId(net.netId) ? net : undefined;
}

/** The same, or the sample. */
export const shownClassroom = () => (isDemo() ? currentNet() : currentClassroom());

/** All classrooms have one password, so that a teacher can enter any of them unasked. */
export const newClassroom = ({ netId, name }: Classroom): HomeEntry =>
  newHome(
    { netId, name, password: settings.DEMO_PASSWORD },
    { themeUid: constant.EDUCATE_THEME_UID, accessMode: '', rooms: [], scene: [] },
  );

const hasScenes = ({ scene }: NetEntry) => scene.some(({ item }) => item?.some(({ groupId }) => groupId !== undefined));

/** Stores a classroom unless it is stored. One that was joined as an ordinary network gets its theme and scenes. */
export function recordClassroom(classroom: Classroom): HomeEntry {
  const scenes = EducateUtil.sharedScenes();
  const stored = homeOf(classroom.netId);
  return editHomes(homes => {
    const home = stored ?? newClassroom(classroom);
    if (!stored) homes.push(home);
    home.themeUid = constant.EDUCATE_THEME_UID;
    if (!hasScenes(home.netData[0])) home.netData[0].scene = scenes;
    return home;
  });
}

export const enterClassroom = (classroom: Classroom) => joinHome(recordClassroom(classroom), HomeChange.SWITCHED);
