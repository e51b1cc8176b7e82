import { useDispatch, useSelector } from 'react-redux';
import type { ClassDispatch, ClassState } from './classState';

export const useClassSelector = useSelector.withTypes<ClassState>();

export const useClassDispatch = useDispatch.withTypes<ClassDispatch>();
