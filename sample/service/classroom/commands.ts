/*
 * Runs a named command on one class and reports the class's state afterwards. A name is looked up
 * first among the commands here, which include the gateway's, and then among the controls of the
 * class's room.
 */
import { readNumber, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { fixtures } from '../fixtures';
import type { ServiceResponse } from '../respond';
import type { World } from '../world';
import { type Classroom, classroomOf } from './Classroom';
import { gatewayCommands } from './gateway/gatewayCommands';
import { roomOf } from './room/rooms';

type Command = (classroom: Classroom, details: UnknownRecord) => unknown;

/**
 * The request gives seconds while `Classroom` counts in milliseconds: 60 becomes 60000.
 */
const milliseconds = ({ seconds }: UnknownRecord) => readNumber(seconds) * 1000;

const COMMANDS: Readonly<Record<string, Command>> = {
  advance: (classroom, details) => classroom.advance(milliseconds(details)),
  setElapsed: (classroom, details) => classroom.setElapsed(milliseconds(details)),
  hold: (classroom) => classroom.hold(),
  cut: (classroom, details) => classroom.cut(milliseconds(details)),
  end: (classroom) => classroom.end(),
  ...gatewayCommands,
};

/**
 * Plays the educator and the network. Without `class` it concerns the running class of the running course.
 *
 *   POST /__class   {"command": "advance", "seconds": 60}
 *   POST /__class   {"command": "end", "class": "CLS0001025"}
 */
export function runClassCommand(world: World, body: unknown): ServiceResponse {
  const details = readRecord(body);
  const name = readText(details.command);
  const classroom = classroomOf(world, readText(details.class, fixtures.liveClass.uid));
  const { controls } = roomOf(classroom);
  // Only own properties count, so an inherited name such as `toString` is refused too. The message
  // lists the names for this class's room.
  if (!Object.hasOwn(COMMANDS, name) && !Object.hasOwn(controls, name)) {
    const message = `The commands are: ${Object.keys({ ...COMMANDS, ...controls }).join(', ')}`;
    return { status: 400, text: JSON.stringify({ message }) };
  }
  const result = Object.hasOwn(COMMANDS, name)
    ? COMMANDS[name]?.(classroom, details)
    : controls[name]?.(details);
  // Read after the command has run, so `end` already reports 20. A command that returns nothing
  // leaves `result` out of the JSON.
  return {
    status: 200,
    text: JSON.stringify({ state: classroom.state, elapsed: classroom.elapsed, result }),
  };
}
