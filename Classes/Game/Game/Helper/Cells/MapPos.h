#pragma once
#include <compare>
#include <vector>

// A cell of a room's grid: rows count upward from the bottom, columns from the left. MapPos{} is no cell.
struct MapPos {
    static constexpr float cellSize = 100; // of all geometry, also in the rooms that draw their floor larger

    int row = -1;
    int column = -1;

    friend constexpr MapPos operator+(MapPos a, MapPos b) { return {a.row + b.row, a.column + b.column}; }
    constexpr auto operator<=>(const MapPos&) const = default;
};

// The steps to the four cells around one: down, left, up, right.
constexpr MapPos neighbourSteps[] = {{-1, 0}, {0, -1}, {1, 0}, {0, 1}};

// A value for each cell of a room. Off the grid it reads as zero and takes nothing.
template <class T>
class CellGrid {
public:
    CellGrid() = default;
    CellGrid(int rows, int columns) : m_rows(rows), m_columns(columns), m_values(std::size_t(rows * columns)) {}

    int getRowCount() const { return m_rows; }
    int getColumnCount() const { return m_columns; }
    bool contains(MapPos cell) const
    {
        return cell.row >= 0 && cell.row < m_rows && cell.column >= 0 && cell.column < m_columns;
    }

    std::vector<MapPos> getCells() const // those whose value is not zero, in their order
    {
        std::vector<MapPos> cells;
        for (int i = 0; i < m_rows * m_columns; ++i)
            if (m_values[std::size_t(i)])
                cells.push_back({i / m_columns, i % m_columns});
        return cells;
    }

    T operator[](MapPos cell) const { return contains(cell) ? T(m_values[indexOf(cell)]) : T(); }
    void set(MapPos cell, T value)
    {
        if (contains(cell))
            m_values[indexOf(cell)] = value;
    }

private:
    std::size_t indexOf(MapPos cell) const { return std::size_t(cell.row * m_columns + cell.column); }

    int m_rows = 0;
    int m_columns = 0;
    std::vector<T> m_values;
};

using CellFlags = CellGrid<bool>;
