/*
 * Lets the user tick lamps for a scene and hands the result to the screen that opened it.
 * Confirming only notes the choice and goes back; the callback runs when the screen is unmounted.
 */
import type { Routes } from '../../../core/screen/routes';
import type { SceneMember } from '../../../core/screen/routeTypes';
import { Screen } from '../../../core/screen/Screen';
import { TargetChooser } from '../../../screens/common/targets/TargetChooser';
import { refOf } from '../../../screens/common/targets/targets';
import { byPlace, reportedLamps } from '../places';

/** Chooses the lamps of a scene among those that have a place. */
export class EducateSceneDevices extends Screen<Routes['EducateSceneDevices']> {
  state = {};

  readonly chooser = new TargetChooser({
    units: net => [...reportedLamps(net).values()],
    folds: () => false,
    order: byPlace,
    parts: rows => [{ rows }],
    allTick: 'rows',
    allLabel: 'select_all',
    chosen: this.params.data,
  });

  /** Nothing, when the user goes back. */
  private choice?: SceneMember[];

  mounted() {
    this.chooser.open(this);
  }

  /**
   * Answering here covers both ways out: the opener gets the ticked lamps after confirming, and
   * undefined otherwise.
   */
  unmounted() {
    this.params.callback(this.choice);
  }

  confirm = () => {
    this.choice = this.chooser.chosen.map(refOf);
    this.navigation.goBack();
  };
}
