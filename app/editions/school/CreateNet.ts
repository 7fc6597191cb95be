import { Platform } from 'react-native';
import { I18n } from '../../core/I18n';
import { SyncStorage } from '../../core/SyncStorage';
import type { Routes } from '../../core/screen/routes';
import { Screen } from '../../core/screen/Screen';
import type { TextKey } from '../../i18n/en';
import { ZiRuzUdi } from '../../platform/mesh';
import { classroomId, enterClassroom, recordClassroom } from './classroom';

/** The grades go from kindergarten to university. Positions count from 0. */
export const wheels = {
  grade: { count: 19, entry: (position: number) => I18n.t(`grade_txt${position + 1}` as TextKey) },
  class: { count: 99, entry: (position: number) => `${position + 1}${I18n.t('class_txt1')}` },
};

export type WheelName = keyof typeof wheels;

type State = {
  chosen: Partial<Record<WheelName, number>>;
  /** Where each wheel was left, confirmed or not. */
  turned: Record<WheelName, number>;
  open?: WheelName;
  /** The user has tried to go on without it. */
  lacking?: WheelName;
};

/** Enters a classroom by its grade and class. One that the phone doesn't know yet is stored. */
export class CreateNet extends Screen<Routes['CreateNet'], State> {
  state: State = { chosen: {}, turned: { grade: 1, class: 1 } };

  mounted() {
    if (Platform.OS === 'ios') ZiRuzUdi.zqRCTReady();
  }

  unmounted() {
    this.params.callback();
  }

  closeWheel(name: WheelName, position: number) {
    this.setState({ open: undefined, turned: { ...this.state.turned, [name]: position } });
  }

  choose(name: WheelName, position: number) {
    this.closeWheel(name, position);
    this.setState({ chosen: { ...this.state.chosen, [name]: position }, lacking: undefined });
  }

  createNet = () => {
    const { grade, class: group } = this.state.chosen;
    if (grade === undefined || group === undefined)
      return this.refuseEntry({ lacking: grade === undefined ? 'grade' : 'class' });
    const classroom = {
      netId: classroomId(grade + 1, group + 1),
      name: wheels.grade.entry(grade) + wheels.class.entry(group),
    };
    if (classroom.netId === SyncStorage.getText('using')) recordClassroom(classroom);
    else enterClassroom(classroom);
    this.navigation.goBack();
  };
}
